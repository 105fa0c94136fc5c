#pragma once

#include <vector>

#include "Tovrenn.FakeMatch/PathFinder.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "base/Geometry.h"

namespace Korrund {

// Where a unit walks: through the waypoints, then straight to its destination.
class Route {
public:
    // Plans anew only when the destination lies in another cell than the last time. Without a grid it goes straight on.
    // `facing` is -1 where the grid is a turned one.
    void SetTargetPosition(Corvane::Vec2 target, Corvane::Vec2 position, float radius, const WorldGrid* grid,
                           PathFinder& finder, float facing = 1);
    void Stop(Corvane::Vec2 position);  // the destination is here

    Corvane::Vec2 Destination() const { return dstPos_; }
    Corvane::Vec2 Next() const { return waypoints_.empty() ? dstPos_ : waypoints_.front(); }
    bool PassWaypoint();  // false when there was none left: this is the destination
    const std::vector<Corvane::Vec2>& Waypoints() const { return waypoints_; }

private:
    void FindWaypoints(const WorldGrid& grid, WorldGrid::Cell start, float facing);

    Corvane::Vec2 dstPos_;
    std::vector<Corvane::Vec2> waypoints_;
    std::vector<PathFinder::MoveAction> actions_;
    WorldGrid::Cell oldTarget_{-1, -1};
};

}  // namespace Korrund
