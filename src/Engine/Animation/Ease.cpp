#include "Engine/Animation/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Corvane {
namespace {

// The y at `x` of the cubic Bézier curve from (0, 0) to (1, 1) with these two handles.
float Bezier(float x1, float y1, float x2, float y2, float x) {
    const auto at = [](float a, float b, float t) {
        const float rest = 1 - t;
        return 3 * rest * rest * t * a + 3 * rest * t * t * b + t * t * t;
    };
    float low = 0, high = 1;  // bisection: x grows monotonously with t
    for (int i = 0; i < 14; i++) {
        const float middle = (low + high) / 2;
        (at(x1, x2, middle) < x ? low : high) = middle;
    }
    return at(y1, y2, (low + high) / 2);
}

}  // namespace

float Eased(Ease ease, float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    if (ease == Ease::Wave) return (1 - std::cos(part * 2 * std::numbers::pi_v<float>)) / 2;
    if (part == 0 || part == 1 || ease == Ease::Linear) return part;
    switch (ease) {
        case Ease::Out:
            return Bezier(0.2f, 0.9f, 0.3f, 1, part);
        case Ease::Back:
            return Bezier(0.3f, 1.5f, 0.5f, 1, part);
        default:
            return Bezier(0.6f, 0, 0.9f, 0.4f, part);
    }
}

}  // namespace Corvane
