#pragma once

#include <cstdint>
#include <vector>

#include "base/Geometry.h"

namespace Korrund {

struct MatchMap;

// Where one can walk: cells over the arena, some closed by the map, some taken by buildings. Plain data; whoever has a
// map or a scene fills it.
class WorldGrid {
public:
    struct Cell {
        int row = 0;
        int col = 0;
        bool operator==(const Cell&) const = default;
    };

    // `origin` is the outer corner of cell (0, 0), `cellSize` leads from there to the corner of (1, 1). It is negative
    // where rows or columns count against the axis.
    WorldGrid(int rows, int cols, Corvane::Vec2 origin, Corvane::Vec2 cellSize);
    explicit WorldGrid(const MatchMap& map);

    WorldGrid Turned() const;  // by half a turn, as those on the other side see it

    int NumRows() const { return rows_; }
    int NumCols() const { return cols_; }
    Corvane::Vec2 CellSize() const { return {std::abs(cellSize_.x), std::abs(cellSize_.y)}; }
    Cell GetGridPos(Corvane::Vec2 position) const;  // outside: the nearest one at the edge
    Corvane::Vec2 GetPosition(Cell cell) const;     // its centre
    // Where a push ends: nobody is pushed off the field.
    Corvane::Vec2 Hold(Corvane::Vec2 from, Corvane::Vec2 to) const;

    void Block(int minRow, int maxRow, int minCol, int maxCol);  // for good, ends included

    // Footprints of `width` columns and `height` rows from a cell on. One that sticks out at the last column goes on at
    // the start of the next row.
    bool RegisterElement(int row, int col, int width, int height);  // all of it or, where some is taken, nothing
    void UnregisterElement(int row, int col, int width, int height);
    bool IsFree(int row, int col, int width, int height) const;

    // Whether something stands on the straight line, its start left out.
    bool Circlecast(int startRow, int startCol, int destRow, int destCol) const;

private:
    enum : std::uint8_t { Obstacle = 1, Taken = 2 };

    template <class Test>
    bool AllCells(int row, int col, int width, int height, Test test) const;

    int rows_;
    int cols_;
    Corvane::Vec2 origin_;
    Corvane::Vec2 cellSize_;
    std::vector<std::uint8_t> cells_;
};

}  // namespace Korrund
