/*
 * Keeps one validity byte for each cell and moves positions to valid places. SetMatrix() sizes the
 * bytes, then areas and the default fill them. The area tests, the search and the snaps all ask
 * IsPointValid(), so a derived grid that overrides it changes them too. The snaps take a cell from
 * the base class, test it, and search around it only when it is invalid.
 */
#include "Corvane.Runtime/rendering/grid/SimpleBoolGrid.h"

#include "Corvane.Runtime/rendering/grid/SimpleGridArea.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SimpleBoolGrid::SetMatrix() {
    SimpleGrid::SetMatrix();
    const auto count = static_cast<std::size_t>(std::max(NumRows(), 0) * std::max(NumCols(), 0));
    if (cells.size() != count) {
        // Copied by row and column, since an index depends on the column count: going from 5 to 6
        // columns, column 2 of row 1 moves from index 7 to 8.
        const std::vector<std::uint8_t> old = std::exchange(cells, std::vector<std::uint8_t>(count, defaultCellState));
        for (int y = 0; y < std::min(lastNumRow_, NumRows()); y++)
            for (int x = 0; x < std::min(lastNumCol_, NumCols()); x++)
                if (const auto from = static_cast<std::size_t>(x + y * lastNumCol_); from < old.size())
                    cells[static_cast<std::size_t>(GetIndexFromPoint(x, y))] = old[from];
    }
    lastNumRow_ = NumRows(), lastNumCol_ = NumCols();
}

void SimpleBoolGrid::Clear() {
    std::ranges::fill(cells, defaultCellState);
}

void SimpleBoolGrid::SetArea(SimpleGridArea& area, std::uint8_t value) {
    if (cells.empty()) return;
    area.UpdateMinMax();
    // The area's cells come from its own grid, so they are cut to this one.
    for (int y = std::max(area.MinRow(), 0); y <= std::min(area.MaxRow(), NumRows() - 1); y++)
        for (int x = std::max(area.MinCol(), 0); x <= std::min(area.MaxCol(), NumCols() - 1); x++)
            cells.at(static_cast<std::size_t>(GetIndexFromPoint(x, y))) = value;
}

bool SimpleBoolGrid::IsPointValid(int x, int y) const {
    // Outside the grid the index is -1, which turns into the largest size_t and fails the
    // comparison, so such cells are invalid.
    const auto index = static_cast<std::size_t>(GetIndexFromPoint(x, y));
    return index < cells.size() && cells[index] != 0;
}

bool SimpleBoolGrid::IsValidArea(int minRow, int minCol, int maxRow, int maxCol) const {
    for (int y = minRow; y <= maxRow; y++)
        for (int x = minCol; x <= maxCol; x++)
            if (!IsPointValid(x, y)) return false;
    return true;
}

bool SimpleBoolGrid::IsValidArea(Vec3 min, Vec3 max) const {
    const GridCell from = GetGridPos(min), to = GetGridPos(max);
    return IsValidArea(from.row, from.col, to.row, to.col);
}

int SimpleBoolGrid::GetIndexFromPoint(int x, int y, bool includeBorder) const {
    const int cols = NumCols() + includeBorder, rows = NumRows() + includeBorder;
    return x < 0 || y < 0 || x >= cols || y >= rows ? -1 : x + y * cols;
}

GridCell SimpleBoolGrid::GetPointFromIndex(int index) const {
    return NumCols() > 0 ? GridCell{index / NumCols(), index % NumCols()} : GridCell();
}

// Searches ring by ring. The order within a ring decides between equally near cells.
GridCell SimpleBoolGrid::FindClosestValidArea(int xs, int ys, int width, int height) const {
    GridCell found;
    const auto fits = [&](int x, int y) {
        // Noted before the test, so that a success can return it; after a failure it is only the
        // last cell tried.
        found = {y, x};
        return IsValidArea(y, x, y + height, x + width);
    };
    const int reach = std::max({xs, NumCols() - xs - width, ys, NumRows() - ys - height});
    for (int r = 1; r < reach; r++) {
        // A ring is the cells r steps away along x and y together; for r = 1 the order is left,
        // right, below, above.
        for (int j = 0; j <= r; j++)
            if (fits(xs - r + j, ys - j) || fits(xs + r - j, ys + j)) return found;
        for (int i = 1; i < r; i++)
            if (fits(xs - i, ys + r - i) || fits(xs + r - i, ys - i)) return found;
    }
    return {ys, xs};
}

Vec3 SimpleBoolGrid::Snap(Vec3 world, GridAlignment alignment) const {
    GridCell cell = GetGridPos(world, alignment);
    if (!IsPointValid(cell.col, cell.row)) cell = FindClosestValidPoint(cell.col, cell.row);
    return GetPosition(cell.row, cell.col, alignment);
}

Vec3 SimpleBoolGrid::SnapArea(Vec3 world, int width, int height) const {
    if (width <= 1 && height <= 1) return Snap(world);
    // A world vector, so it includes the grid's lean and its object's rotation; world - half is
    // the footprint's lower left corner.
    const Vec3 half = (GetPosition(height, width) - GetPosition(0, 0)) * 0.5f;
    GridCell cell = GetGridPos(world - half);
    if (!IsValidArea(cell.row, cell.col, cell.row + height - 1, cell.col + width - 1))
        cell = FindClosestValidArea(cell.col, cell.row, width - 1, height - 1);
    // From column 1, width 3 gives 1 + 1.5 = 2.5 columns, and width 2 gives 1.5 + 1 = 2.5.
    return GetPosition(cell.row, cell.col, width % 2 ? GridAlignment::BottomLeft : GridAlignment::Center) + half;
}

void GridAreaVisualizer::DrawAuthoringAids() {
    SimpleBoolGrid* grid = Object().Get<SimpleBoolGrid>();
    if (!grid) return;
    grid->UpdateCells();
    for (int y = 0; y < grid->NumRows(); y++)
        for (int x = 0; x < grid->NumCols(); x++)
            if (!grid->IsPointValid(x, y)) AuthoringView::Box(grid->GetPosition(y, x), {20, 20, 20}, {1, 0, 0, 1});
}

// Cells may already exist with the earlier default, so they are filled again; this also drops
// areas set before.
ELEMENT(SimpleBoolGrid).Like("SimpleGrid").Value("validAtFirst", [](SimpleBoolGrid& grid, bool valid) {
    grid.defaultCellState = valid;
    grid.Clear();
});
ELEMENT(GridAreaVisualizer);

}  // namespace Corvane
