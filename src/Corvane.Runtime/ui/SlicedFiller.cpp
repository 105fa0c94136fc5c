/*
 * Turns a fill amount into the width of the filler element and leaves its height alone.
 */
#include "Corvane.Runtime/ui/SlicedFiller.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SlicedFiller::SetFillAmount(float amount) {
    fillAmount_ = std::clamp(amount, 0.0f, 1.0f);
    SetFill();
}

void SlicedFiller::SetFill() {
    if (!filler) return;
    Transform& place = filler->Place();
    // A size of 200 and an amount of 0.25 give a width of 50.
    place.SetSizeDelta({fillAmount_ * static_cast<float>(size), place.SizeDelta().y});
}

ELEMENT(SlicedFiller)
    .Value("filler", &SlicedFiller::filler)
    .Value("size", &SlicedFiller::size)
    .Value("fillAmount", &SlicedFiller::SetFillAmount);

}  // namespace Corvane
