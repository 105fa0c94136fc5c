#pragma once

#include <vector>

#include "Engine/Drawing/Device.h"

namespace Corvane {

// Parts of the screen that must be drawn again. Few rectangles, so some of what hasn't changed may lie in them.
class Damage {
public:
    void Add(const PixelRect& area);
    void Clear() { areas_.clear(); }
    // The areas to draw: a single one when they fill most of their common bounding box.
    const std::vector<PixelRect>& Areas();

private:
    std::vector<PixelRect> areas_;
};

}  // namespace Corvane
