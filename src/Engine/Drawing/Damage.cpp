#include "Engine/Drawing/Damage.h"

#include <algorithm>

namespace Corvane {
namespace {

constexpr std::size_t mostAreas = 6;
constexpr long worthAnArea = 20000;  // a separate area costs as much as drawing this many pixels

long Size(const PixelRect& area) {
    return static_cast<long>(area.width) * area.height;
}

PixelRect Around(const PixelRect& a, const PixelRect& b) {
    const int x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

}  // namespace

// Merges the area into the one where that adds the fewest pixels, unless a separate area is cheaper.
void Damage::Add(const PixelRect& area) {
    if (area.width <= 0 || area.height <= 0) return;
    for (const PixelRect& one : areas_)
        if (Around(one, area) == one) return;
    PixelRect added = area;
    while (!areas_.empty()) {
        std::size_t best = 0;
        long bestWaste = 0;
        for (std::size_t i = 0; i < areas_.size(); i++) {
            const long waste = Size(Around(areas_[i], added)) - Size(areas_[i]) - Size(added);
            if (i == 0 || waste < bestWaste) best = i, bestWaste = waste;
        }
        if (bestWaste > worthAnArea && areas_.size() < mostAreas) break;
        added = Around(areas_[best], added);
        areas_.erase(areas_.begin() + static_cast<std::ptrdiff_t>(best));
    }
    areas_.push_back(added);
}

const std::vector<PixelRect>& Damage::Areas() {
    if (areas_.size() < 2) return areas_;
    PixelRect all = areas_[0];
    long sum = 0;
    for (const PixelRect& area : areas_) all = Around(all, area), sum += Size(area);
    if (Size(all) < sum + sum / 2) areas_ = {all};
    return areas_;
}

}  // namespace Corvane
