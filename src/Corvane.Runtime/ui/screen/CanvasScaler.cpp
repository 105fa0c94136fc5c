/*
 * Adapts the interface's scale to the screen's proportions, either by computing the factor or by
 * adjusting a neighbouring scaler's `match`.
 */
#include "Corvane.Runtime/ui/screen/CanvasScaler.h"

#include "Corvane.Runtime/foundation/System.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

float CanvasScaler::ScaleFactor(Vec2 screen) const {
    const auto least = static_cast<float>(minimalWidth);
    // With a reference height of 1000 and a minimal width of 600, a 500 by 1000 screen would show
    // 500 units, so the factor becomes 500 / 600, about 0.83.
    return referenceResolution.y * (screen.x / screen.y) >= least ? screen.y / referenceResolution.y : screen.x / least;
}

void UIScaler::Created() {
    ScreenScaler* scaler = Object().Get<ScreenScaler>();
    if (!scaler) return;
    const float ratio = static_cast<float>(System::ScreenWidth()) / static_cast<float>(System::ScreenHeight());
    // Between the limits, `match` stays as it was.
    if (ratio < minRatio)
        scaler->match = ratio / minRatio;
    else if (ratio > maxRatio)
        scaler->match = 1;
}

ELEMENT(CanvasScaler).Like("ScreenScaler").Value("minimalWidth", &CanvasScaler::minimalWidth);
ELEMENT(UIScaler).Value("minRatio", &UIScaler::minRatio).Value("maxRatio", &UIScaler::maxRatio);

}  // namespace Corvane
