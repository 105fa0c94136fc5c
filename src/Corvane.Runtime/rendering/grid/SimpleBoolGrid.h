#pragma once

#include <cstdint>
#include <vector>

#include "Corvane.Runtime/rendering/grid/SimpleGrid.h"

namespace Corvane {

class SimpleGridArea;

// A grid whose cells are valid or invalid. Snapping finds the nearest valid place; x is a column and y a row.
class SimpleBoolGrid : public SimpleGrid {
public:
    // Row by row; nonzero means valid. Empty until the grid has started or has changed its size.
    std::vector<std::uint8_t> cells;
    std::uint8_t defaultCellState = 1;

    void Clear();  // sets all cells to the default
    void IncludeArea(SimpleGridArea& area) { SetArea(area, 1); }
    void ExcludeArea(SimpleGridArea& area) { SetArea(area, 0); }
    virtual void UpdateCells() {}  // for grids that compute their own cells

    virtual bool IsPointValid(int x, int y) const;
    bool IsValidArea(int minRow, int minCol, int maxRow, int maxCol) const;  // ends included
    bool IsValidArea(Vec3 min, Vec3 max) const override;

    // -1 outside the grid. With `includeBorder` it numbers the corners of cells instead.
    int GetIndexFromPoint(int x, int y, bool includeBorder = false) const;
    GridCell GetPointFromIndex(int index) const;

    // The nearest other cell that is valid; the cell itself when there is none.
    GridCell FindClosestValidPoint(int xs, int ys) const { return FindClosestValidArea(xs, ys, 0, 0); }
    // The same for a block whose lower left cell is given, and which reaches `width` columns and `height` rows beyond
    // it.
    GridCell FindClosestValidArea(int xs, int ys, int width, int height) const;

    Vec3 Snap(Vec3 world, GridAlignment alignment = GridAlignment::Center) const override;
    // The middle of the footprint; for an even width, half a cell further along both axes.
    Vec3 SnapArea(Vec3 world, int width, int height) const override;

protected:
    void SetMatrix() override;

private:
    void SetArea(SimpleGridArea& area, std::uint8_t value);

    int lastNumRow_ = 0, lastNumCol_ = 0;  // the size that `cells` was made for
};

// Marks the invalid cells of the grid on its object in the authoring view.
class GridAreaVisualizer : public Component, public IAuthored {
public:
    void DrawAuthoringAids() override;
};

}  // namespace Corvane
