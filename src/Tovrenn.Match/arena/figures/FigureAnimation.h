#pragma once

#include "Tovrenn.Match/arena/figures/FigureLook.h"

namespace Korrund {

// A stretch of a movement for a sprite player. All its frames show the same drawing: they only mark when something
// happens. The pose comes from the player's time (FigureRenderer).
struct FigureAnimation : Corvane::SpriteAnimation {
    EUnitState state = EUnitState::Idle;  // says what is painted with it
    const Movement* movement = nullptr;
    float from = 0, to = 0;  // seconds of the movement

    float MovementTime(float normalizedTime) const { return from + (to - from) * normalizedTime; }
};

// Which states a figure has, with their movements, calls and sounds.
UnitStateConfigurations MakeStateConfigurations(const FigureLook& look);

}  // namespace Korrund
