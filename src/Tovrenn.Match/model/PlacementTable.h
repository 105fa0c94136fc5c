#pragma once

#include <vector>

#include "base/Fields.h"
#include "base/Geometry.h"

namespace Korrund {

struct PlacementPoint {
    float x = 0;
    float y = 0;
    FIELDS(PlacementPoint, x, y)
};

struct PlacementGroup {
    int size = 0;
    std::vector<PlacementPoint> positions;
    FIELDS(PlacementGroup, size, positions)
};

// How the units of a card stand together (content/data/placement.json), in radii of one of them; y points ahead.
struct PlacementTable {
    std::vector<PlacementGroup> datas;

    std::vector<std::vector<Corvane::Vec2>> Formations() const;  // that of n units is at n - 1

    FIELDS(PlacementTable, datas)
};

}  // namespace Korrund
