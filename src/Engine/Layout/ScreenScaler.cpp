/*
 * Sets the scale of the canvas on the same object from the screen's size, when enabled and again
 * in each LateUpdate, and refits the canvas only if the factor has changed.
 */
#include "Engine/Layout/ScreenScaler.h"

#include <cmath>

#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Screen.h"

namespace Corvane {

// Interpolates logarithmically: halfway between double and half is 1.
float ScreenScaler::ScaleFactor(Vec2 screen) const {
    const float width = screen.x / referenceResolution.x, height = screen.y / referenceResolution.y;
    // With width 2, height 0.5 and match 0.5 this is 2 * sqrt(0.25) = 1.
    return width * std::pow(height / width, match);
}

void ScreenScaler::Apply() {
    Canvas* canvas = Object().Get<Canvas>();
    if (!canvas) return;
    const float factor = ScaleFactor({static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
    if (factor == canvas->scaleFactor) return;
    canvas->scaleFactor = factor;
    canvas->FitToScreen();
}

ELEMENT(ScreenScaler)
    .Value("referenceResolution", &ScreenScaler::referenceResolution)
    .Value("match", &ScreenScaler::match);

}  // namespace Corvane
