#pragma once

#include <cstdint>
#include <vector>

namespace Korrund {

class WorldGrid;

// Finds ways over the cells of a grid. It keeps its lists from search to search; each match has its own.
class PathFinder {
public:
    // North is one row up, east one column.
    enum class MoveAction : std::uint8_t { STOP, NORTH, NORTHEAST, EAST, SOUTHEAST, SOUTH, SOUTHWEST, WEST, NORTHWEST };

    // The moves of somebody who takes `elementWidth` x `elementHeight` cells. Where no way leads to the goal, they go
    // as near as one gets. False when the search gave up.
    bool FindPath(const WorldGrid& grid, int elementWidth, int elementHeight, int fromRow, int fromCol, int toRow,
                  int toCol, std::vector<MoveAction>& actions);

    static int ManhattanDistance(int row, int col, int targetRow, int targetCol);
    static void Apply(MoveAction action, int& row, int& col);

private:
    struct PositionState {
        int row;
        int col;
        MoveAction action;
        int previous;  // in states_; -1 for the first steps
        float soFar;   // length of the way
        float cost;    // that and the estimate
    };

    void Push(const PositionState& state);
    int Pop();
    bool IsLater(int a, int b) const;
    float AbsoluteDistance(const PositionState& state) const;
    void Expand(const WorldGrid& grid, int index);
    void WriteMoves(int index, std::vector<MoveAction>& actions) const;

    int targetRow_ = 0;
    int targetCol_ = 0;
    int width_ = 0;
    int height_ = 0;
    std::vector<PositionState> states_;  // all of a search, in the order in which they were found
    std::vector<int> fringe_;            // a heap: the cheapest first, of equal ones the oldest
    std::vector<bool> visited_;
};

}  // namespace Korrund
