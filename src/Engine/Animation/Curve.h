#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "base/Geometry.h"

namespace Corvane {

// A piecewise linear function. Before its first and after its last key it is constant.
struct Curve {
    std::vector<Vec2> keys;  // x and value, in order of x

    float At(float x) const {  // 0 without keys
        if (keys.empty()) return 0;
        const auto next = std::ranges::upper_bound(keys, x, {}, &Vec2::x);
        if (next == keys.begin()) return next->y;
        const Vec2 last = next[-1];
        if (next == keys.end()) return last.y;
        return last.y + (next->y - last.y) * (x - last.x) / (next->x - last.x);
    }
};

// "0 0, 0.5 1": x and value of each key.
bool FromText(std::string_view text, Curve& curve);

}  // namespace Corvane
