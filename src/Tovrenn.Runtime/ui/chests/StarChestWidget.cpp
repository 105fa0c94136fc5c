/*
 * Adds a star gauge to a chest slot; the slot is marked dirty when the limit or count is set and
 * when the gauge is full.
 */
#include "Tovrenn.Runtime/ui/chests/StarChestWidget.h"

#include "Engine/SceneFile/Element.h"

namespace Korrund {

void StarChestWidget::SetMaxStars(int maxStars) {
    maxStars_ = maxStars;
    Gauge().SetLimit(maxStars);
    Gauge().onFull = [this] { MarkDirty(); };
    Gauge().onChange = [this](int count) { onChange(count); };
    MarkDirty();
}

void StarChestWidget::SetStars(int count) {
    // Without an earlier value the comparison is count > count, so the first count is shown at
    // once.
    count > stars->Value().value_or(count) ? stars->Set(count) : stars->JumpTo(count);
    MarkDirty();
}

ChestSlotState StarChestWidget::StateWhenUnlocked() const {
    return Gauge().GetValue() >= maxStars_ ? ChestSlotState::Open : ChestSlotState::Stars;
}

ELEMENT(StarChestWidget).Like("ChestSlotWidget");

}  // namespace Korrund
