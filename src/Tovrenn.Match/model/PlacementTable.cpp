/*
 * Turns the placement groups into a list of formations indexed by unit count.
 */
#include "Tovrenn.Match/model/PlacementTable.h"

namespace Korrund {

RECORD(PlacementPoint)
RECORD(PlacementGroup)
RECORD(PlacementTable)

std::vector<std::vector<Vec2>> PlacementTable::Formations() const {
    std::vector<std::vector<Vec2>> positions(datas.size());
    for (const PlacementGroup& group : datas) {
        // With three groups, size 3 goes to index 2 and size 4 is skipped. Absent sizes stay
        // empty; repeated sizes append their points.
        if (group.size < 1 || group.size > static_cast<int>(positions.size())) continue;
        for (const PlacementPoint& point : group.positions)
            positions[static_cast<std::size_t>(group.size - 1)].push_back({point.x, point.y});
    }
    return positions;
}

}  // namespace Korrund
