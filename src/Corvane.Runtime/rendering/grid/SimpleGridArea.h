#pragma once

#include "Corvane.Runtime/rendering/grid/SimpleGrid.h"

namespace Corvane {

// A rectangle of cells between two markers. Every setter moves its object into the middle of the area, and the markers
// into the middles of the corner cells. Without a grid it does nothing.
class SimpleGridArea : public Component, public IAuthored {
public:
    struct Box {
        Vec3 center, extents;  // middle in the world, and half its size
    };
    Color gizmoColor{0, 0, 1, 1};

    SimpleGrid* Grid() const { return grid_.Get(); }
    void SetGrid(Ref<SimpleGrid> grid);

    // The markers, in the coordinates of its object.
    Vec3 Min() const { return min_; }
    Vec3 Max() const { return max_; }
    void SetMin(Vec3 local) { MoveMarker(min_, local); }
    void SetMax(Vec3 local) { MoveMarker(max_, local); }
    void SetMinMax(Vec3 worldMin, Vec3 worldMax);

    // The area with its ends included, as of the last UpdateMinMax().
    int MinRow() const { return low_.row; }
    int MaxRow() const { return high_.row; }
    int MinCol() const { return low_.col; }
    int MaxCol() const { return high_.col; }
    void UpdateMinMax();
    // These two call UpdateMinMax() first.
    Box Bounds();
    Rect GetRect();  // in grid units

    void Created() { UpdateMinMax(); }
    void DrawAuthoringAids() override;

private:
    void MoveMarker(Vec3& marker, Vec3 local);
    void SetPos();

    Ref<SimpleGrid> grid_;
    Vec3 min_, max_;
    GridCell low_, high_;
};

}  // namespace Corvane
