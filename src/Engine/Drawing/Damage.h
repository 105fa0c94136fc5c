#pragma once

#include <vector>

#include "Engine/Drawing/Device.h"

namespace Corvane {

// Parts of the screen that must be drawn again. Few rectangles, so some of what hasn't changed may lie in them.
class Damage {
public:
    void Add(const PixelRect& area);
    void Clear() { areas_.clear(); }
    const std::vector<PixelRect>& Areas() const { return areas_; }

private:
    std::vector<PixelRect> areas_;
};

}  // namespace Corvane
