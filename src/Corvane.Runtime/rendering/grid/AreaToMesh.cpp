/*
 * Turns areas of a grid into a filled mesh and lines around it. ConstructMesh first computes
 * outlines_ in grid units; Fill then cuts them into rectangles and DrawLines follows the same
 * outlines, so that fill and line agree. Both get their world positions from ShapeToVertices.
 * Changes to the fields show only after the next ConstructMesh.
 */
#include "Corvane.Runtime/rendering/grid/AreaToMesh.h"

#include "Corvane.Runtime/foundation/MeshExtensions.h"
#include "Corvane.Runtime/rendering/grid/Outlines.h"
#include "Corvane.Runtime/rendering/meshes/SimpleLineRenderer.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

std::vector<Rect> AreaUtility::AreasToRect(std::span<const Ref<SimpleGridArea>> areas) {
    std::vector<Rect> rects;
    for (const Ref<SimpleGridArea>& area : areas)
        if (area) rects.push_back(area->GetRect());
    return rects;
}

std::vector<LinkedShape> AreaUtility::GetOutlines(std::span<const Ref<SimpleGridArea>> areas, bool negate) {
    const std::vector<Rect> rects = AreasToRect(areas);
    if (!negate) return Outlines::Around(rects);
    // The first area alone decides on the grid. If its reference is empty or it has no grid, there
    // are no outlines, even when later areas have one.
    const SimpleGrid* grid = !areas.empty() && areas.front() ? areas.front()->Grid() : nullptr;
    return grid ? Outlines::Around(Substract(grid->GetRect(), rects)) : std::vector<LinkedShape>();
}

std::vector<Vec3> AreaUtility::ShapeToVertices(const LinkedShape& shape, const SimpleGrid* grid) {
    std::vector<Vec3> vertices;
    if (!grid) return vertices;
    // Rounding may put a crossing slightly below its whole number.
    const auto whole = [](float value) { return static_cast<int>(value + std::copysign(1e-3f, value)); };
    // The row, y, is passed before the column, x. A crossing at 2.9995 becomes 3.0005 and is cut
    // to 3; -2.9995 moves away from zero too and gives -3.
    for (const Vec2 point : shape)
        vertices.push_back(grid->GetPosition(whole(point.y), whole(point.x), GridAlignment::BottomLeft));
    return vertices;
}

void AreaToMesh::Created() {
    Object().GetOrAdd<MeshRenderer>().SetSortingOrder(SortingOrder);
}

void AreaToMesh::ConstructMesh() {
    if (areas.empty() || !grid) return;
    outlines_ = AreaUtility::GetOutlines(areas, negate);
    Fill();
    DrawLines();
}

void AreaToMesh::Fill() {
    const auto mesh = std::make_shared<Mesh>();
    // In a grid 8 units wide, a corner at x = 2 gets the texture coordinate 0.25 when normalized,
    // and 2 otherwise.
    const Vec2 uvScale = normalizeUVToGrid ? Vec2{1 / grid->GetRect().width, 1 / grid->GetRect().height} : Vec2{1, 1};
    for (const Rect& rect : Corvane::Outlines::Inside(outlines_)) {
        const LinkedShape corners = ToLinkedShape(rect);
        // Must be read before this rectangle adds its vertices: the second rectangle starts at 4,
        // and its triangles are 4, 5, 6 and 4, 6, 7.
        const int first = static_cast<int>(mesh->vertices.size());
        for (const int corner : {0, 1, 2, 0, 2, 3}) mesh->triangles.push_back(first + corner);
        for (const Vec3 vertex : AreaUtility::ShapeToVertices(corners, grid.Get())) mesh->vertices.push_back(vertex);
        for (const Vec2 corner : corners) mesh->uv.push_back(corner * uvScale);
    }
    SetColor(*mesh, areaColor);
    Object().GetOrAdd<MeshRenderer>().SetMesh(mesh);
}

void AreaToMesh::DrawLines() {
    // Lines found below the object are used again, and new ones are added only when they run
    // short. With 3 lines and 2 outlines the third is switched off, not removed; without showLine,
    // shown is 0 and each line found is switched off.
    std::vector<SimpleLineRenderer*> lines = Object().GetAllInChildren<SimpleLineRenderer>();
    const std::size_t shown = showLine ? outlines_.size() : 0;
    while (lines.size() < shown) lines.push_back(&Object().AddChild("LineRenderer").Add<SimpleLineRenderer>());
    for (std::size_t i = 0; i < lines.size(); i++) {
        SimpleLineRenderer& line = *lines[i];
        line.Object().SetActive(i < shown);
        if (i >= shown) continue;
        line.color = lineColor;
        line.positions = AreaUtility::ShapeToVertices(outlines_[i], grid.Get());
        line.lineWidth = lineWidth;
        line.shadow = lineShadow;
        line.shadowOffset = shadowOffset;
        line.renderOrder = SortingOrder;
        line.SetMaterial(lineMaterial);
        line.Object().Get<MeshRenderer>()->SetSortLayer(1);  // the line is drawn over the fill
        line.CreateMesh();
    }
}

ELEMENT(AreaToMesh)
    .With<MeshRenderer>()
    .Value("grid", &AreaToMesh::grid)
    .Value("areaColor", &AreaToMesh::areaColor)
    .Value("negate", &AreaToMesh::negate)
    .Value("lineColor", &AreaToMesh::lineColor)
    .Value("lineShader", [](AreaToMesh& area, const std::string& name) { area.lineMaterial = Material::Shared(name); })
    .Value("lineWidth", &AreaToMesh::lineWidth)
    .Value("lineShadow", &AreaToMesh::lineShadow)
    .Value("shadowOffset", &AreaToMesh::shadowOffset)
    .Value("showLine", &AreaToMesh::showLine)
    .Value("normalizeUVToGrid", &AreaToMesh::normalizeUVToGrid);

}  // namespace Corvane
