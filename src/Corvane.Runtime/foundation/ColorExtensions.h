#pragma once

#include "base/Geometry.h"

namespace Corvane {

constexpr Color Multiply(Color a, Color b) {
    return a * b;
}

// The part named 'r', 'g', 'b' or 'a'; 0 for any other name.
constexpr float GetChan(Color color, char channel) {
    switch (channel) {
        case 'r':
            return color.r;
        case 'g':
            return color.g;
        case 'b':
            return color.b;
        case 'a':
            return color.a;
        default:
            return 0;
    }
}

// The colour with that part changed; unchanged for any other name.
constexpr Color SetChan(Color color, char channel, float value) {
    switch (channel) {
        case 'r':
            color.r = value;
            break;
        case 'g':
            color.g = value;
            break;
        case 'b':
            color.b = value;
            break;
        case 'a':
            color.a = value;
            break;
        default:
            break;
    }
    return color;
}

}  // namespace Corvane
