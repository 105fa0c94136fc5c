#pragma once

#include "Tovrenn.Match/arena/figures/FigureLook.h"

namespace Korrund {

// A part of a movement as a sprite animation. All frames show the same picture: they only mark the times of calls. The
// pose depends on the player's time (FigureRenderer).
struct FigureAnimation : SpriteAnimation {
    EUnitState state = EUnitState::Idle;  // decides what is painted besides the figure
    const Movement* movement = nullptr;
    float from = 0, to = 0;  // seconds of the movement

    float MovementTime(float normalizedTime) const { return from + (to - from) * normalizedTime; }
};

// The states of a figure, with their movements, calls and sounds.
UnitStateConfigurations MakeStateConfigurations(const FigureLook& look);

}  // namespace Korrund
