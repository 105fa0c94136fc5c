#pragma once

#include <cstdint>
#include <vector>

#include "base/Geometry.h"

namespace Korrund {

struct MatchMap;

// The cells of the arena: some are blocked by the map, some are occupied by buildings. Plain data, filled from a map or
// a scene.
class WorldGrid {
public:
    struct Cell {
        int row = 0;
        int col = 0;
        bool operator==(const Cell&) const = default;
    };

    // `origin` is the outer corner of cell (0, 0), `cellSize` the vector from there to the corner of (1, 1). It is
    // negative where rows or columns run against the axis.
    WorldGrid(int rows, int cols, Vec2 origin, Vec2 cellSize);
    explicit WorldGrid(const MatchMap& map);

    WorldGrid Turned() const;  // turned by half a turn, as the other team sees it

    int NumRows() const { return rows_; }
    int NumCols() const { return cols_; }
    Vec2 CellSize() const { return {std::abs(cellSize_.x), std::abs(cellSize_.y)}; }
    Cell GetGridPos(Vec2 position) const;  // the nearest cell at the edge for positions outside
    Vec2 GetPosition(Cell cell) const;     // its centre
    // The end of a push from one point to another, kept within the field.
    Vec2 Hold(Vec2 from, Vec2 to) const;

    void Block(int minRow, int maxRow, int minCol, int maxCol);  // blocks cells for good, ends included

    // Footprints of `width` columns and `height` rows, starting at a cell. One that exceeds the last column continues
    // at the start of the next row.
    // occupies all cells, or none if one of them is taken
    bool RegisterElement(int row, int col, int width, int height);
    void UnregisterElement(int row, int col, int width, int height);
    bool IsFree(int row, int col, int width, int height) const;

    // True when a cell on the straight line is occupied. The first cell doesn't count.
    bool Circlecast(int startRow, int startCol, int destRow, int destCol) const;

private:
    enum : std::uint8_t { Obstacle = 1, Taken = 2 };

    template <class Test>
    bool AllCells(int row, int col, int width, int height, Test test) const;

    int rows_;
    int cols_;
    Vec2 origin_;
    Vec2 cellSize_;
    std::vector<std::uint8_t> cells_;
};

}  // namespace Korrund
