#pragma once

#include "Corvane.Runtime/foundation/debugging/AuthoringView.h"
#include "Engine/Component.h"
#include "Engine/Matrix.h"
#include "base/Enum.h"

namespace Corvane {

// A point of a cell. Top is towards the higher rows, right towards the higher columns; Custom counts as Center.
ENUM(GridAlignment, Center, TopLeft, TopCenter, TopRight, LeftCenter, RightCenter, BottomLeft, BottomCenter,
     BottomRight, Custom)

struct GridCell {
    int row = 0, col = 0;
    constexpr bool operator==(const GridCell&) const = default;
};

// Cells in the x-y plane of its object: columns along x, rows along y, from the object's origin. In grid units a cell
// is 1 × 1.
class SimpleGrid : public Component, public IAuthored {
public:
    SimpleGrid() { SimpleGrid::SetMatrix(); }

    Color gridColor{0, 0, 1, 1};  // in the authoring view
    bool clampToGrid = true;      // a position outside the grid counts as the nearest cell

    int NumRows() const { return numRows_; }
    int NumCols() const { return numCols_; }
    float ColWidth() const { return colWidth_; }
    float RowHeight() const { return rowHeight_; }
    float Inclinaison() const { return inclinaison_; }    // degrees by which the rows lean to the right
    float DepthFactorX() const { return depthFactorX_; }  // how z grows with x
    float DepthFactorY() const { return depthFactorY_; }
    void SetNumRows(int rows) { Change(numRows_, rows); }
    void SetNumCols(int cols) { Change(numCols_, cols); }
    void SetColWidth(float width) { Change(colWidth_, width); }
    void SetRowHeight(float height) { Change(rowHeight_, height); }
    void SetInclinaison(float degrees) { Change(inclinaison_, degrees); }
    void SetDepthFactorX(float factor) { Change(depthFactorX_, factor); }
    void SetDepthFactorY(float factor) { Change(depthFactorY_, factor); }
    Rect GetRect() const { return {0, 0, static_cast<float>(numCols_), static_cast<float>(numRows_)}; }

    Matrix GridToWorldMatrix() const;
    Vec3 GetPosition(int row, int col, GridAlignment alignment = GridAlignment::Center) const;
    // The cell whose point of that alignment is nearest.
    GridCell GetGridPos(Vec3 world, GridAlignment alignment = GridAlignment::Center) const;

    virtual Vec3 Snap(Vec3 world, GridAlignment alignment = GridAlignment::Center) const;
    // For a footprint of that many columns and rows.
    virtual Vec3 SnapArea(Vec3 world, int width, int height) const;
    virtual bool IsValidArea(Vec3 min, Vec3 max) const;

    virtual void Started() { SetMatrix(); }
    void DrawAuthoringAids() override;

protected:
    virtual void SetMatrix();

private:
    template <class T>
    void Change(T& member, T value) {
        if (std::exchange(member, value) != value) SetMatrix();
    }

    int numRows_ = 5, numCols_ = 5;
    float colWidth_ = 100, rowHeight_ = 100;
    float inclinaison_ = 0, depthFactorY_ = 0, depthFactorX_ = 0;
    Matrix gridMatrix_;
};

}  // namespace Corvane
