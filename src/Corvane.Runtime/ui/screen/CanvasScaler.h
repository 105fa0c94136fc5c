#pragma once

#include "Engine/Layout/ScreenScaler.h"

namespace Corvane {

// Fits the reference height to the screen. If that leaves fewer units than the minimal width, it fits the minimal width
// instead.
class CanvasScaler : public ScreenScaler {
public:
    int minimalWidth = 0;  // units

protected:
    float ScaleFactor(Vec2 screen) const override;
};

// Changes the scaler beside it from width to height on unusually narrow and on wide screens. Works once, on creation.
class UIScaler : public Component {
public:
    float minRatio = 0.66f, maxRatio = 0.75f;  // limits of width divided by height

    void Created();
};

}  // namespace Corvane
