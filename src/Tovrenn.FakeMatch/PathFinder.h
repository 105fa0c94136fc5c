#pragma once

#include <cstdint>
#include <vector>

namespace Korrund {

class WorldGrid;

// Finds paths over the cells of a grid. It reuses its lists for all searches; each match has its own.
class PathFinder {
public:
    // North is one row up, east one column.
    enum class MoveAction : std::uint8_t { STOP, NORTH, NORTHEAST, EAST, SOUTHEAST, SOUTH, SOUTHWEST, WEST, NORTHWEST };

    // Finds the moves of a unit that takes `elementWidth` x `elementHeight` cells. If the goal can't be reached, they
    // lead as near as possible. Returns false when the search gave up.
    bool FindPath(const WorldGrid& grid, int elementWidth, int elementHeight, int fromRow, int fromCol, int toRow,
                  int toCol, std::vector<MoveAction>& actions);

    static int ManhattanDistance(int row, int col, int targetRow, int targetCol);
    static void Apply(MoveAction action, int& row, int& col);

private:
    struct PositionState {
        int row;
        int col;
        MoveAction action;
        int previous;  // index in states_; -1 for the first moves
        float soFar;   // length of the path so far
        float cost;    // soFar plus the estimated rest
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
    std::vector<PositionState> states_;  // all states of a search, in order of discovery
    std::vector<int> fringe_;            // a heap of indices: the cheapest first, then the oldest
    std::vector<bool> visited_;
};

}  // namespace Korrund
