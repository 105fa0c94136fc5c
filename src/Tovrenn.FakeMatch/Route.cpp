#include "Tovrenn.FakeMatch/Route.h"

#include <cmath>

namespace Korrund {

void Route::Stop(Vec2 position) {
    waypoints_.clear();
    dstPos_ = position;
    oldTarget_ = {-1, -1};
}

bool Route::PassWaypoint() {
    if (waypoints_.empty()) return false;
    waypoints_.erase(waypoints_.begin());
    return true;
}

void Route::SetTargetPosition(Vec2 target, Vec2 position, float radius, const WorldGrid* grid, PathFinder& finder,
                              float facing) {
    dstPos_ = target;
    if (!grid) return;
    const WorldGrid::Cell start = grid->GetGridPos(position * facing + Vec2{radius, radius});
    const WorldGrid::Cell end = grid->GetGridPos(target * facing);
    if (end == oldTarget_) return;
    oldTarget_ = end;
    waypoints_.clear();
    if (!grid->Circlecast(start.row, start.col, end.row, end.col)) return;
    const int side = static_cast<int>(std::ceil(2 * radius));
    finder.FindPath(*grid, side, side, start.row, start.col, end.row, end.col, actions_);
    FindWaypoints(*grid, start, facing);
}

// Keeps the cells at which the line of sight from the previous waypoint breaks, and the last cell before the goal.
void Route::FindWaypoints(const WorldGrid& grid, WorldGrid::Cell start, float facing) {
    const Vec2 half = grid.CellSize() / 2;
    WorldGrid::Cell anchor = start, current = start;
    for (std::size_t i = 0; i < actions_.size();) {
        WorldGrid::Cell next = current;
        PathFinder::Apply(actions_[i] == PathFinder::MoveAction::STOP ? PathFinder::MoveAction::NORTH : actions_[i],
                          next.row, next.col);
        const bool isLast = i + 1 == actions_.size();
        // A unit without width finds paths through cells that block the line, so neighbouring cells always count as
        // connected.
        const bool breaks = current != anchor && grid.Circlecast(anchor.row, anchor.col, next.row, next.col);
        if ((isLast && current != start) || breaks) waypoints_.push_back((grid.GetPosition(current) - half) * facing);
        if (breaks && !isLast) {
            anchor = current;
        } else {
            current = next;
            i++;
        }
    }
}

}  // namespace Korrund
