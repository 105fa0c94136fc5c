/*
 * Keeps the map as a flat list of cells, row by row, and converts between positions and cells.
 * Each cell holds flags: obstacles come from the map's areas, and Taken is set and cleared as
 * elements register and unregister. A cell is free only when no flag is set, which is what IsFree
 * and Circlecast test. The cell size may be negative, so rows and columns can run against the
 * axes.
 */
#include "Tovrenn.FakeMatch/WorldGrid.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.Match/model/MatchMap.h"

namespace Korrund {

WorldGrid::WorldGrid(int rows, int cols, Vec2 origin, Vec2 cellSize)
    : rows_(rows), cols_(cols), origin_(origin), cellSize_(cellSize), cells_(static_cast<std::size_t>(rows * cols)) {}

// The middle of the map is (0, 0). The first player looks along the negative y axis, with row 0 nearest to him and
// column 0 on his left.
WorldGrid::WorldGrid(const MatchMap& map)
    : WorldGrid(map.Grid.Rows, map.Grid.Cols,
                Vec2{static_cast<float>(map.Grid.Cols), static_cast<float>(map.Grid.Rows)} * (map.Grid.CellSize / 2),
                {-map.Grid.CellSize, -map.Grid.CellSize}) {
    for (const MatchMap::Area& area : map.Areas)
        if (area.Type == AreaType::Null) Block(area.MinRow, area.MaxRow, area.MinCol, area.MaxCol);
}

// Reversing the flat list turns the map by 180 degrees: with 3 rows and 4 columns, row 0, column 1
// (index 1) moves to index 10, which is row 2, column 2. The result is a copy, so later changes to
// one grid don't show in the other.
WorldGrid WorldGrid::Turned() const {
    WorldGrid turned = *this;
    std::ranges::reverse(turned.cells_);
    return turned;
}

WorldGrid::Cell WorldGrid::GetGridPos(Vec2 position) const {
    // With an origin of 10 and a cell size of -1, a y of 7.5 gives 2.5 and so row 2.
    const float row = std::floor((position.y - origin_.y) / cellSize_.y);
    const float col = std::floor((position.x - origin_.x) / cellSize_.x);
    // Positions outside the map count as the nearest edge cell. The clamp comes before the cast,
    // since converting a float beyond the range of int is undefined.
    return {static_cast<int>(std::clamp(row, 0.0f, static_cast<float>(rows_ - 1))),
            static_cast<int>(std::clamp(col, 0.0f, static_cast<float>(cols_ - 1)))};
}

Vec2 WorldGrid::GetPosition(Cell cell) const {
    return origin_ + cellSize_ * Vec2{static_cast<float>(cell.col) + 0.5f, static_cast<float>(cell.row) + 0.5f};
}

// Keeps a move inside the map. If it starts outside, it may come back but not go farther out: with
// edges 0 and 10 and a start of 12, a goal of 13 becomes 12, while 11 stays.
Vec2 WorldGrid::Hold(Vec2 from, Vec2 to) const {
    const Vec2 corner = origin_ + cellSize_ * Vec2{static_cast<float>(cols_), static_cast<float>(rows_)};
    const auto hold = [](float start, float end, float a, float b) {
        return std::clamp(end, std::min({a, b, start}), std::max({a, b, start}));
    };
    return {hold(from.x, to.x, origin_.x, corner.x), hold(from.y, to.y, origin_.y, corner.y)};
}

// Both limits are inclusive, and parts outside the grid are ignored.
void WorldGrid::Block(int minRow, int maxRow, int minCol, int maxCol) {
    for (int row = std::max(minRow, 0); row <= std::min(maxRow, rows_ - 1); row++)
        for (int col = std::max(minCol, 0); col <= std::min(maxCol, cols_ - 1); col++)
            cells_[static_cast<std::size_t>(row * cols_ + col)] |= Obstacle;
}

// Checks only the flat index, so a rectangle that passes the last column continues in the next
// row; callers must keep the columns in range. A rectangle without width or height passes,
// whatever the cells hold.
template <class Test>
bool WorldGrid::AllCells(int row, int col, int width, int height, Test test) const {
    const int count = static_cast<int>(cells_.size());
    for (int i = row; i < row + height; i++)
        for (int j = 0; j < width; j++) {
            const int index = col + j + i * cols_;
            if (index < 0 || index >= count || !test(cells_[static_cast<std::size_t>(index)])) return false;
        }
    return true;
}

bool WorldGrid::IsFree(int row, int col, int width, int height) const {
    return AllCells(row, col, width, height, [](std::uint8_t cell) { return cell == 0; });
}

bool WorldGrid::RegisterElement(int row, int col, int width, int height) {
    // The whole rectangle is tested before a cell is marked, so a refusal changes nothing.
    // Obstacles don't prevent registration, only other elements do.
    if (!AllCells(row, col, width, height, [](std::uint8_t cell) { return !(cell & Taken); })) return false;
    for (int i = row; i < row + height; i++)
        for (int j = 0; j < width; j++) cells_[static_cast<std::size_t>(col + j + i * cols_)] |= Taken;
    return true;
}

// Clears only Taken, so obstacles stay. Must be called with the rectangle of a successful
// registration, or it frees cells of another element.
void WorldGrid::UnregisterElement(int row, int col, int width, int height) {
    const int count = static_cast<int>(cells_.size());
    for (int i = row; i < row + height; i++)
        for (int j = 0; j < width; j++)
            if (const int index = col + j + i * cols_; index >= 0 && index < count)
                cells_[static_cast<std::size_t>(index)] &= static_cast<std::uint8_t>(~Taken);
}

// Returns true if the line is blocked. It tests single cells without regard to a unit's width,
// leaves out the start and includes the goal.
bool WorldGrid::Circlecast(int startRow, int startCol, int destRow, int destCol) const {
    // The longer axis advances one cell per step: from (0, 0) to (2, 4) there are 4 steps of half
    // a row and one column, which test rows 1, 1, 2 and 2.
    const int steps = std::max(std::abs(destRow - startRow), std::abs(destCol - startCol));
    if (steps < 1) return false;
    const float stepRow = static_cast<float>(destRow - startRow) / static_cast<float>(steps);
    const float stepCol = static_cast<float>(destCol - startCol) / static_cast<float>(steps);
    float row = static_cast<float>(startRow);
    float col = static_cast<float>(startCol);
    for (int i = 0; i < steps; i++) {
        row += stepRow;
        col += stepCol;
        const int cellRow = static_cast<int>(std::ceil(row));
        const int cellCol = static_cast<int>(std::ceil(col));
        // Rounding may lead slightly beyond the last cell.
        if (cellRow < 0 || cellRow >= rows_ || cellCol < 0 || cellCol >= cols_) continue;
        if (cells_[static_cast<std::size_t>(cellRow * cols_ + cellCol)]) return true;
    }
    return false;
}

}  // namespace Korrund
