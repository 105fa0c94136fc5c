#pragma once

#include "base/Geometry.h"

namespace Corvane {

// Interpolates between two colours: 0 is the first, 1 the second.
constexpr Color Blend(Color from, Color to, float part) {
    return {from.r + (to.r - from.r) * part, from.g + (to.g - from.g) * part, from.b + (to.b - from.b) * part,
            from.a + (to.a - from.a) * part};
}

}  // namespace Corvane
