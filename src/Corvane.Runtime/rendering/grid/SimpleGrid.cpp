/*
 * Converts between world positions and cells through a matrix that maps grid units to the object's
 * coordinates. The setters rebuild it in SetMatrix(), and GridToWorldMatrix() joins it with the
 * object's place at each call, so a moved object needs no update. GetPosition() applies the result
 * and GetGridPos() its inverse, so column width and row height must not be zero.
 */
#include "Corvane.Runtime/rendering/grid/SimpleGrid.h"

#include <numbers>

#include "Corvane.Runtime/foundation/debugging/DebugExtension.h"
#include "Corvane.Runtime/rendering/grid/SimpleGridPlacer.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

Vec2 AnchorOf(GridAlignment alignment) {
    // In the order of GridAlignment, whose value is the index.
    constexpr Vec2 anchors[] = {{0.5f, 0.5f}, {0, 1}, {0.5f, 1}, {1, 1}, {0, 0.5f},
                                {1, 0.5f},    {0, 0}, {0.5f, 0}, {1, 0}, {0.5f, 0.5f}};
    return anchors[static_cast<int>(alignment)];
}

}  // namespace

void SimpleGrid::SetMatrix() {
    // At 45 degrees the tangent is 1, so with a row height of 100 each row lies 100 further right
    // than the one below.
    const float lean = std::tan(inclinaison_ / 180 * std::numbers::pi_v<float>);
    gridMatrix_.x = {colWidth_, 0, depthFactorX_ * colWidth_};
    gridMatrix_.y = {lean * rowHeight_, rowHeight_, depthFactorY_ * rowHeight_};
    // Placers are told only in the authoring view, and then all in the scene, whichever grid they
    // use.
    if (!AuthoringView::IsOn() || !IsActive()) return;
    for (const auto& root : Object().OwnScene().Roots())
        for (SimpleGridPlacer* placer : root->GetAllInChildren<SimpleGridPlacer>()) placer->OnGridUpdate();
}

Matrix SimpleGrid::GridToWorldMatrix() const {
    return Object().Place().World() * gridMatrix_;
}

Vec3 SimpleGrid::GetPosition(int row, int col, GridAlignment alignment) const {
    const Vec2 anchor = AnchorOf(alignment);
    return GridToWorldMatrix().Point({static_cast<float>(col) + anchor.x, static_cast<float>(row) + anchor.y, 0});
}

GridCell SimpleGrid::GetGridPos(Vec3 world, GridAlignment alignment) const {
    const Vec3 point = GridToWorldMatrix().Inverse().Point(world);
    // Lets rounding down find the nearest anchor: for BottomLeft the shift is 0.5, so 1.7 becomes
    // 2.2 and column 2, whose left edge is nearest.
    const Vec2 shift = Vec2{0.5f, 0.5f} - AnchorOf(alignment);
    const auto cell = [this](float at, int count) {
        // Limited first, since converting a float beyond the range of int is undefined.
        const int index = static_cast<int>(std::floor(std::clamp(at, -1e9f, 1e9f)));
        return clampToGrid ? std::max(0, std::min(index, count - 1)) : index;
    };
    return {cell(point.y + shift.y, numRows_), cell(point.x + shift.x, numCols_)};
}

Vec3 SimpleGrid::Snap(Vec3 world, GridAlignment alignment) const {
    const GridCell cell = GetGridPos(world, alignment);
    return GetPosition(cell.row, cell.col, alignment);
}

Vec3 SimpleGrid::SnapArea(Vec3 world, int, int) const {
    return Snap(world);
}

bool SimpleGrid::IsValidArea(Vec3, Vec3) const {
    return true;
}

void SimpleGrid::DrawAuthoringAids() {
    const auto corner = [this](int row, int col) { return GetPosition(row, col, GridAlignment::BottomLeft); };
    // n rows have n + 1 edges; GetPosition() doesn't clamp, so the last is the lower edge of a row
    // beyond the grid.
    for (int row = 0; row <= numRows_; row++)
        DebugExtension::DebugLine(corner(row, 0), corner(row, numCols_), gridColor);
    for (int col = 0; col <= numCols_; col++)
        DebugExtension::DebugLine(corner(0, col), corner(numRows_, col), gridColor);
}

ELEMENT(SimpleGrid)
    .Value("gridColor", &SimpleGrid::gridColor)
    .Value("clampToGrid", &SimpleGrid::clampToGrid)
    .Value("rows", &SimpleGrid::SetNumRows)
    .Value("cols", &SimpleGrid::SetNumCols)
    .Value("colWidth", &SimpleGrid::SetColWidth)
    .Value("rowHeight", &SimpleGrid::SetRowHeight)
    .Value("inclinaison", &SimpleGrid::SetInclinaison)
    .Value("depthFactorX", &SimpleGrid::SetDepthFactorX)
    .Value("depthFactorY", &SimpleGrid::SetDepthFactorY);

}  // namespace Corvane
