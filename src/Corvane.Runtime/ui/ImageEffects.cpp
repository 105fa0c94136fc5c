/*
 * Changes the vertices of a graphic's mesh before it is drawn. SetUV and SetMask first work out
 * where each vertex lies within the picture, from 0 to 1, and write a value derived from it to
 * uv1, leaving uv as it was; InvertImage moves the points themselves. Their setters call Rebuild()
 * so that a new value reaches the mesh.
 */
#include "Corvane.Runtime/ui/ImageEffects.h"

#include <algorithm>

#include "Engine/Drawing/Image.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneObject.h"

namespace Corvane {
namespace {

// The position of a vertex within the part of the texture that the vertices cover together.
class Extent {
public:
    explicit Extent(std::span<const WideVertex> vertices) {
        if (vertices.empty()) return;
        low_ = high_ = vertices[0].uv;
        for (const WideVertex& vertex : vertices) {
            low_ = {std::min(low_.x, vertex.uv.x), std::min(low_.y, vertex.uv.y)};
            high_ = {std::max(high_.x, vertex.uv.x), std::max(high_.y, vertex.uv.y)};
        }
    }
    Vec2 Of(const WideVertex& vertex) const {
        const Vec2 size = high_ - low_, from = vertex.uv - low_;
        // With uv.x running from 0.25 to 0.75, a vertex at 0.5 gives 0.5. An extent without width
        // or height gives 0 instead of dividing by zero.
        return {size.x > 0 ? from.x / size.x : 0, size.y > 0 ? from.y / size.y : 0};
    }

private:
    Vec2 low_, high_;
};

}  // namespace

void SetUV::SetMin(Vec2 min) {
    offsetMin_ = min;
    Rebuild();
}

void SetUV::SetMax(Vec2 max) {
    offsetMax_ = max;
    Rebuild();
}

void SetUV::ModifyMesh(std::span<WideVertex> vertices) {
    const Extent extent(vertices);
    for (WideVertex& vertex : vertices) {
        const Vec2 at = extent.Of(vertex);
        // The lower edge moves by the minimum and the upper edge by the maximum: with 0.1 and 0.3,
        // position 0 becomes 0.1 and 1 becomes 1.3.
        const Vec2 moved = at + offsetMin_ + (offsetMax_ - offsetMin_) * at;
        vertex.uv1 = {moved.x, moved.y, 0, 0};
    }
}

void SetMask::SetMaskByIndex(int index) {
    index_ = index;
    Rebuild();
}

void SetMask::ModifyMesh(std::span<WideVertex> vertices) {
    const Extent extent(vertices);
    const auto cells = static_cast<float>(std::max(length, 1));
    for (WideVertex& vertex : vertices) {
        const Vec2 at = extent.Of(vertex);
        // With four cells and index 2, the middle of the picture reads (2 + 0.5) / 4 = 0.625. A
        // length below 1 counts as one cell.
        vertex.uv1 = {(static_cast<float>(index_) + at.x) / cells, at.y, 0, 0};
    }
}

void InvertImage::ModifyMesh(std::span<WideVertex> vertices) {
    constexpr std::size_t slices = 9;
    if (vertices.size() != slices * 4) return;  // not a nine-sliced image with a centre
    for (std::size_t slice = 0; slice < slices; slice++) {
        // Slices run up each column in turn, so slice 5 is the top one of the middle column. Only
        // edges between slices move; the outer border stays where it is.
        const std::size_t column = slice / 3, row = slice % 3;
        WideVertex* corners = &vertices[slice * 4];  // lower left, upper left, upper right, lower right
        if (row > 0) corners[0].point.y = corners[3].point.y = row == 1 ? bottom : top;
        if (row < 2) corners[1].point.y = corners[2].point.y = row == 0 ? bottom : top;
        if (column > 0) corners[0].point.x = corners[1].point.x = column == 1 ? left : right;
        if (column < 2) corners[2].point.x = corners[3].point.x = column == 0 ? left : right;
    }
}

void CenterPivot(Image& image) {
    if (image.GetSprite()) image.Object().Place().SetPivot(image.GetSprite()->pivot);
}

ELEMENT(SetUV).Value("min", &SetUV::SetMin).Value("max", &SetUV::SetMax);
ELEMENT(SetMask).Value("length", &SetMask::length).Value("index", &SetMask::SetMaskByIndex);
ELEMENT(InvertImage)
    .Value("top", &InvertImage::top)
    .Value("bottom", &InvertImage::bottom)
    .Value("left", &InvertImage::left)
    .Value("right", &InvertImage::right);

}  // namespace Corvane
