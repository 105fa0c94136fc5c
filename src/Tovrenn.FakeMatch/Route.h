#pragma once

#include <vector>

#include "Tovrenn.FakeMatch/PathFinder.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "base/Geometry.h"

namespace Korrund {

// The path of a unit: through the waypoints, then straight to its destination.
class Route {
public:
    // Plans a new path only when the destination has moved to another cell. Without a grid the path is straight.
    // `facing` is -1 for a turned grid.
    void SetTargetPosition(Vec2 target, Vec2 position, float radius, const WorldGrid* grid, PathFinder& finder,
                           float facing = 1);
    void Stop(Vec2 position);  // ends the path at this position

    Vec2 Destination() const { return dstPos_; }
    Vec2 Next() const { return waypoints_.empty() ? dstPos_ : waypoints_.front(); }
    bool PassWaypoint();  // returns false when no waypoint is left: this is the destination
    const std::vector<Vec2>& Waypoints() const { return waypoints_; }

private:
    void FindWaypoints(const WorldGrid& grid, WorldGrid::Cell start, float facing);

    Vec2 dstPos_;
    std::vector<Vec2> waypoints_;
    std::vector<PathFinder::MoveAction> actions_;
    WorldGrid::Cell oldTarget_{-1, -1};
};

}  // namespace Korrund
