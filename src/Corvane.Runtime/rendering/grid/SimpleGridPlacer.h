#pragma once

#include "Corvane.Runtime/rendering/grid/SimpleGrid.h"

namespace Corvane {

// Keeps its object on a cell: every setter moves the object there. Without a grid it does nothing.
class SimpleGridPlacer : public Component {
public:
    SimpleGrid* Grid() const { return grid_.Get(); }
    GridAlignment Alignment() const { return alignment_; }
    int Row() const { return cell_.row; }
    int Col() const { return cell_.col; }
    void SetGrid(Ref<SimpleGrid> grid) { Change(grid_, std::move(grid)); }
    void SetAlignment(GridAlignment alignment) { Change(alignment_, alignment); }
    void SetRow(int row) { Change(cell_.row, row); }
    void SetCol(int col) { Change(cell_.col, col); }

    void SetPos();      // moves the object to the cell
    void SnapToGrid();  // chooses the cell that is nearest to the object, and moves the object there
    void OnGridUpdate();

protected:
    virtual Vec3 Snapped(Vec3 world) const { return grid_->Snap(world, alignment_); }

private:
    template <class T>
    void Change(T& member, T value) {
        if (member == value) return;
        member = std::move(value);
        SetPos();
    }

    Ref<SimpleGrid> grid_;
    GridAlignment alignment_ = GridAlignment::Center;
    GridCell cell_;
};

// The same for a footprint of several cells.
class SimpleGridAreaPlacer : public SimpleGridPlacer {
public:
    int width = 0, height = 0;  // columns and rows

protected:
    Vec3 Snapped(Vec3 world) const override { return Grid()->SnapArea(world, width, height); }
};

}  // namespace Corvane
