/*
 * Turns two markers into a block of whole cells. The markers are local, so UpdateMinMax() takes
 * them through the object's place into the grid; a moved object thus takes its area along. The
 * cells are sorted into low_ and high_, from which the rest is computed, so the markers may be any
 * two opposite corners.
 */
#include "Corvane.Runtime/rendering/grid/SimpleGridArea.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SimpleGridArea::SetGrid(Ref<SimpleGrid> grid) {
    if (grid == grid_) return;
    grid_ = std::move(grid);
    SetPos();
}

void SimpleGridArea::MoveMarker(Vec3& marker, Vec3 local) {
    if ((local - marker).Length() < 1e-5f) return;
    marker = local;
    SetPos();
}

void SimpleGridArea::SetMinMax(Vec3 worldMin, Vec3 worldMax) {
    // Both are converted before SetPos(), which moves the object and so changes what local
    // coordinates mean.
    min_ = Object().Place().ToLocal(worldMin);
    max_ = Object().Place().ToLocal(worldMax);
    SetPos();
}

void SimpleGridArea::UpdateMinMax() {
    if (!grid_) return;
    const Transform& place = Object().Place();
    const GridCell a = grid_->GetGridPos(place.ToWorld(min_)), b = grid_->GetGridPos(place.ToWorld(max_));
    low_ = {std::min(a.row, b.row), std::min(a.col, b.col)};
    high_ = {std::max(a.row, b.row), std::max(a.col, b.col)};
}

SimpleGridArea::Box SimpleGridArea::Bounds() {
    if (!grid_) return {};
    UpdateMinMax();
    const Vec3 from = grid_->GetPosition(low_.row, low_.col, GridAlignment::BottomLeft);
    const Vec3 half = (grid_->GetPosition(high_.row, high_.col, GridAlignment::TopRight) - from) * 0.5f;
    // The diagonal can have negative parts when the grid is rotated.
    return {from + half, {std::abs(half.x), std::abs(half.y), std::abs(half.z)}};
}

Rect SimpleGridArea::GetRect() {
    UpdateMinMax();
    // Columns 2 to 4 give a width of 3, as both ends count.
    return {static_cast<float>(low_.col), static_cast<float>(low_.row), static_cast<float>(high_.col - low_.col + 1),
            static_cast<float>(high_.row - low_.row + 1)};
}

void SimpleGridArea::SetPos() {
    if (!grid_) return;
    Transform& place = Object().Place();
    // Bounds() settles low_ and high_ before the object moves. The move carries the markers along,
    // so they are set again from those cells.
    place.SetPosition(Bounds().center);
    min_ = place.ToLocal(grid_->GetPosition(low_.row, low_.col));
    max_ = place.ToLocal(grid_->GetPosition(high_.row, high_.col));
}

void SimpleGridArea::DrawAuthoringAids() {
    const Box box = Bounds();
    AuthoringView::Box(box.center, box.extents * 2, gizmoColor);
}

ELEMENT(SimpleGridArea)
    .Value("grid", &SimpleGridArea::SetGrid)
    .Value("min", &SimpleGridArea::SetMin)
    .Value("max", &SimpleGridArea::SetMax)
    .Value("gizmoColor", &SimpleGridArea::gizmoColor);

}  // namespace Corvane
