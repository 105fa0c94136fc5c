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

// The formations of a card's units (content/data/placement.json), in units of their radius; y points ahead.
struct PlacementTable {
    std::vector<PlacementGroup> datas;

    std::vector<std::vector<Vec2>> Formations() const;  // the formation of n units has index n - 1

    FIELDS(PlacementTable, datas)
};

}  // namespace Korrund
