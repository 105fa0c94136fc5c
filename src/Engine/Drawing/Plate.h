#pragma once

#include "base/Geometry.h"

namespace Corvane {

// The one shape that panels, buttons, frames, wells and bars are made of: a rounded box, lit from above, sharp at every
// size. Lengths are units of the interface. From back to front: shadow, outline, face, lip, rim, ring, gloss.
struct Plate {
    float radius = 0;
    float footRadius = -1;  // radius of the two lower corners; below 0: like the upper ones

    Color top{}, bottom{};  // of the face
    float fade = 1;         // the part of the height after which `bottom` is reached
    bool sideways = false;  // the face goes from `top` at the left to `bottom` at the right

    float rim = 0;  // thickness of the light edge inside the top; dark in a well
    Color rimColor{};
    float lip = 0;  // thickness of the dark edge inside the foot
    Color lipColor{};
    float ring = 0;  // thickness of a line all around, inside
    Color ringColor{};
    float gloss = 0;  // opacity of the light on the upper half

    float outline = 0;  // around the box
    Color outlineColor{};

    struct Shadow {
        float down = 0, blur = 0;
        float grow = 0;  // beyond the outline
        Color color{0, 0, 0, 0};
        constexpr bool operator==(const Shadow&) const = default;
    } shadow{};

    constexpr bool operator==(const Plate&) const = default;
};

}  // namespace Corvane
