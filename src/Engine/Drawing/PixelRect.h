#pragma once

#include <algorithm>
#include <cmath>

#include "base/Geometry.h"

namespace Corvane {

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;  // from the lower left corner
    constexpr bool operator==(const PixelRect&) const = default;
};

// All pixels that the area touches.
inline PixelRect ToPixels(const Rect& area) {
    const auto low = [](float v) { return static_cast<int>(std::floor(v)); };
    const auto high = [](float v) { return static_cast<int>(std::ceil(v)); };
    const int x = low(std::max(area.x, -1e6f)), y = low(std::max(area.y, -1e6f));
    return {x, y, high(std::min(area.Right(), 1e6f)) - x, high(std::min(area.Top(), 1e6f)) - y};
}

// The width or height is below 0 when they are apart.
constexpr PixelRect Common(const PixelRect& a, const PixelRect& b) {
    const int x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

// The same area in a picture that is `times` times smaller: the pixels whose middles lie within it.
constexpr PixelRect Shrunk(const PixelRect& area, int times) {
    const auto first = [times](int edge) { return (std::max(edge, 0) + times / 2) / times; };
    const int x = first(area.x), y = first(area.y);
    return {x, y, std::max(first(area.x + area.width) - x, 0), std::max(first(area.y + area.height) - y, 0)};
}

}  // namespace Corvane
