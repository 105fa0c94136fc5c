/*
 * Searches the grid for a path, always continuing from the state with the smallest sum of length
 * so far and straight distance to the goal (A*). FindPath resets the lists, then takes states from
 * the heap with Pop, while Expand adds their free neighbours with Push. States refer to their
 * predecessors by index in states_, and WriteMoves follows these back from the best state. All of
 * this lives in members, so one object can run only one search at a time.
 */
#include "Tovrenn.FakeMatch/PathFinder.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.FakeMatch/WorldGrid.h"

namespace Korrund {
namespace {

constexpr int PatienceOfSearch = 1000;  // number of states without progress after which the search gives up

using Move = PathFinder::MoveAction;

float Length(Move action) {
    switch (action) {
        case Move::STOP:
            return 0;
        case Move::NORTH:
        case Move::EAST:
        case Move::SOUTH:
        case Move::WEST:
            return 1;
        default:
            // Slightly more than the square root of 2, so the straight distance never exceeds the
            // length of the moves still needed.
            return 1.42f;
    }
}

}  // namespace

// A diagonal move matches two of the tests: NORTHEAST raises both row and column. STOP matches
// none.
void PathFinder::Apply(MoveAction action, int& row, int& col) {
    if (action == Move::NORTH || action == Move::NORTHEAST || action == Move::NORTHWEST) row++;
    if (action == Move::SOUTH || action == Move::SOUTHEAST || action == Move::SOUTHWEST) row--;
    if (action == Move::EAST || action == Move::NORTHEAST || action == Move::SOUTHEAST) col++;
    if (action == Move::WEST || action == Move::NORTHWEST || action == Move::SOUTHWEST) col--;
}

int PathFinder::ManhattanDistance(int row, int col, int targetRow, int targetCol) {
    return std::abs(targetRow - row) + std::abs(targetCol - col);
}

float PathFinder::AbsoluteDistance(const PositionState& state) const {
    const float rows = static_cast<float>(targetRow_ - state.row);
    const float cols = static_cast<float>(targetCol_ - state.col);
    return std::sqrt(rows * rows + cols * cols);
}

// The standard heap keeps the greatest element on top, so "later" has to mean more expensive.
// Equal costs are decided by age, which keeps the result the same on each run.
bool PathFinder::IsLater(int a, int b) const {
    return states_[a].cost != states_[b].cost ? states_[a].cost > states_[b].cost : a > b;
}

void PathFinder::Push(const PositionState& state) {
    states_.push_back(state);
    // The estimate is added here, so callers need to set only soFar.
    states_.back().cost = AbsoluteDistance(state) + state.soFar;
    fringe_.push_back(static_cast<int>(states_.size()) - 1);
    std::ranges::push_heap(fringe_, [this](int a, int b) { return IsLater(a, b); });
}

int PathFinder::Pop() {
    std::ranges::pop_heap(fringe_, [this](int a, int b) { return IsLater(a, b); });
    const int index = fringe_.back();
    fringe_.pop_back();
    return index;
}

bool PathFinder::FindPath(const WorldGrid& grid, int elementWidth, int elementHeight, int fromRow, int fromCol,
                          int toRow, int toCol, std::vector<MoveAction>& actions) {
    visited_.assign(static_cast<std::size_t>(grid.NumRows() * grid.NumCols()), false);
    states_.clear();
    fringe_.clear();
    targetRow_ = toRow;
    targetCol_ = toCol;
    width_ = elementWidth;
    height_ = elementHeight;

    // The start is the only state with STOP. Its successors get -1 as previous, so STOP appears in
    // the result only when no move leads nearer to the goal.
    Push({fromRow, fromCol, Move::STOP, -1, 0, 0});
    int best = 0;
    float bestEstimate = AbsoluteDistance(states_[0]);
    int stall = 0;
    bool gaveUp = false;
    while (!fringe_.empty()) {
        const int index = Pop();
        const PositionState& state = states_[index];
        if (state.row == toRow && state.col == toCol) {
            best = index;
            break;
        }
        // Progress means getting nearer to the goal, whatever the length of the path. Each new
        // nearest state resets the count, so long detours are possible as long as they bring
        // progress in time.
        if (const float estimate = AbsoluteDistance(state); estimate < bestEstimate) {
            best = index;
            bestEstimate = estimate;
            stall = 0;
        } else if (++stall == PatienceOfSearch) {
            gaveUp = true;
            break;
        }
        Expand(grid, index);
    }
    // Without a way to the goal, these are the moves to the nearest state found. The result is
    // still true if the search simply ran out of cells.
    WriteMoves(best, actions);
    return !gaveUp;
}

void PathFinder::Expand(const WorldGrid& grid, int index) {
    // A copy, because Push may reallocate states_.
    const PositionState from = states_[index];
    const auto isFree = [&](int row, int col) { return grid.IsFree(row, col, width_, height_); };
    const auto add = [&](Move action) {
        PositionState next = from;
        Apply(action, next.row, next.col);
        const std::size_t cell = static_cast<std::size_t>(next.row * grid.NumCols() + next.col);
        // A cell is marked when it is discovered, not when it is taken from the heap. It gets one
        // state at most, and a shorter way found later is ignored.
        if (visited_[cell]) return;
        visited_[cell] = true;
        next.action = action;
        next.previous = from.action == Move::STOP ? -1 : index;
        next.soFar += Length(action);
        Push(next);
    };
    const int row = from.row, col = from.col;
    // The column must be checked before isFree, which works on a flat index: with 10 columns, row
    // 2, column 10 would be read as row 3, column 0.
    const bool east = col < grid.NumCols() - 1 && isFree(row, col + 1);
    const bool west = col > 0 && isFree(row, col - 1);
    const bool north = row < grid.NumRows() - 1 && isFree(row + 1, col);
    const bool south = row > 0 && isFree(row - 1, col);
    // The order of these calls matters: among equal costs, the state added first is taken first.
    if (east) add(Move::EAST);
    if (west) add(Move::WEST);
    if (north) add(Move::NORTH);
    if (south) add(Move::SOUTH);
    // Diagonal moves need both neighbouring cells to be free.
    if (east && north && isFree(row + 1, col + 1)) add(Move::NORTHEAST);
    if (west && north && isFree(row + 1, col - 1)) add(Move::NORTHWEST);
    if (east && south && isFree(row - 1, col + 1)) add(Move::SOUTHEAST);
    if (west && south && isFree(row - 1, col - 1)) add(Move::SOUTHWEST);
}

void PathFinder::WriteMoves(int index, std::vector<MoveAction>& actions) const {
    actions.clear();
    for (int i = index; i >= 0; i = states_[i].previous) actions.push_back(states_[i].action);
    std::ranges::reverse(actions);
}

}  // namespace Korrund
