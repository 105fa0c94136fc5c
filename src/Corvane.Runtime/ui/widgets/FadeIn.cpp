/*
 * Raises the alpha from 0 frame by frame after each Enabled. A graphic on the object is faded
 * relative to its own alpha, which is remembered for the length of the fade; without a graphic,
 * the canvas group gets the part directly.
 */
#include "Corvane.Runtime/ui/widgets/FadeIn.h"

#include <algorithm>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Graphic.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

constexpr float fadeSeconds = 0.3f;

}  // namespace

void FadeIn::Enabled() {
    if (const Graphic* graphic = Object().Get<Graphic>()) graphicAlpha_ = graphic->GetColor().a;
    SetAlpha(0);
    StartRoutine(Fade());
}

void FadeIn::Disabled() {
    // An interrupted fade restores the final alpha; otherwise the next Enabled would take the
    // half-faded one for it.
    if (graphicAlpha_) SetAlpha(1);
    graphicAlpha_.reset();
}

Routine FadeIn::Fade() {
    for (float elapsed = 0; elapsed < fadeSeconds;) {
        co_await NextFrame();
        elapsed += Clock::DeltaTime();
        SetAlpha(std::min(elapsed / fadeSeconds, 1.0f));
    }
    // From here on Disabled leaves the graphic's colour alone.
    graphicAlpha_.reset();
}

void FadeIn::SetAlpha(float part) {
    if (Graphic* graphic = Object().Get<Graphic>(); graphic && graphicAlpha_)
        graphic->SetColor(graphic->GetColor().WithAlpha(*graphicAlpha_ * part));
    else if (CanvasGroup* group = Object().Get<CanvasGroup>())
        group->alpha = part;
}

ELEMENT(FadeIn);

}  // namespace Corvane
