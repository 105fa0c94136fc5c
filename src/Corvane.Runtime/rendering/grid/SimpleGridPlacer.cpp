/*
 * Moves the object to the point of its cell when a value or the grid changes, or takes the cell
 * from where the object is.
 */
#include "Corvane.Runtime/rendering/grid/SimpleGridPlacer.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SimpleGridPlacer::SetPos() {
    if (grid_) Object().Place().SetPosition(grid_->GetPosition(cell_.row, cell_.col, alignment_));
}

void SimpleGridPlacer::SnapToGrid() {
    if (!grid_) return;
    const Vec3 snapped = Snapped(Object().Place().Position());
    Object().Place().SetPosition(snapped);
    // Set directly, since the setters would move the object to the cell's own point, which needn't
    // be a footprint's middle.
    cell_ = grid_->GetGridPos(snapped, alignment_);
}

void SimpleGridPlacer::OnGridUpdate() {
    if (IsEnabled()) SetPos();
}

ELEMENT(SimpleGridPlacer)
    .Value("grid", &SimpleGridPlacer::SetGrid)
    .Value("alignment", &SimpleGridPlacer::SetAlignment)
    .Value("row", &SimpleGridPlacer::SetRow)
    .Value("col", &SimpleGridPlacer::SetCol);
ELEMENT(SimpleGridAreaPlacer)
    .Like("SimpleGridPlacer")
    .Value("cols", &SimpleGridAreaPlacer::width)
    .Value("rows", &SimpleGridAreaPlacer::height);

}  // namespace Corvane
