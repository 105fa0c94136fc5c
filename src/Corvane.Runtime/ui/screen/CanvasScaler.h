#pragma once

#include "Engine/Layout/ScreenScaler.h"

namespace Corvane {

// The reference height fills the screen, unless fewer units than the minimal width would be left across: then these do.
class CanvasScaler : public ScreenScaler {
public:
    int minimalWidth = 0;  // units

protected:
    float ScaleFactor(Vec2 screen) const override;
};

// Shifts the scaler beside it from width to height on unusually narrow and on wide screens. Acts once, on creation.
class UIScaler : public Component {
public:
    float minRatio = 0.66f, maxRatio = 0.75f;  // width to height

    void Created();
};

}  // namespace Corvane
