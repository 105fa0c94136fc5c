#pragma once

#include <span>
#include <vector>

#include "Corvane.Runtime/foundation/RectExtensions.h"
#include "Corvane.Runtime/rendering/grid/SimpleGridArea.h"
#include "Engine/Drawing/Material.h"

namespace Corvane {

class AreaUtility {
public:
    static std::vector<Rect> AreasToRect(std::span<const Ref<SimpleGridArea>> areas);
    // In grid units. With `negate`: around the rest of the first area's grid.
    static std::vector<LinkedShape> GetOutlines(std::span<const Ref<SimpleGridArea>> areas, bool negate);
    // The corners of cells in the world; none without a grid.
    static std::vector<Vec3> ShapeToVertices(const LinkedShape& shape, const SimpleGrid* grid);
};

// Shows areas of a grid filled, with a line around them. The mesh is in the coordinates of the world: leave its object
// at the origin.
class AreaToMesh : public Component {
public:
    static constexpr int SortingOrder = -2;

    Ref<SimpleGrid> grid;
    std::vector<Ref<SimpleGridArea>> areas;
    Color areaColor{1, 0.5f, 0.5f, 0.5f};
    bool negate = false;
    Color lineColor{1, 0, 0, 1};
    MaterialPtr lineMaterial;
    float lineWidth = 0.2f;
    bool lineShadow = true;
    Vec3 shadowOffset{0, -0.06f, 0};
    bool showLine = true;
    // true: texture coordinates go from 0 to 1 over the whole grid; false: by 1 for each cell
    bool normalizeUVToGrid = false;

    // Applies all changes to the visible mesh. Without areas the mesh stays as it is.
    void ConstructMesh();
    const std::vector<LinkedShape>& Outlines() const { return outlines_; }

    void Created();

private:
    void Fill();
    void DrawLines();

    std::vector<LinkedShape> outlines_;
};

}  // namespace Corvane
