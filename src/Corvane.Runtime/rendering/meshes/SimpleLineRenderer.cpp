/*
 * Builds a ribbon from one quad for each segment and a piece between neighbours. CreateMesh() gets
 * the shadow and the line from GetLineMesh() and puts both into one mesh, so they share a renderer
 * and its material. Colours are per vertex, either one for the whole line or taken from the
 * gradient.
 */
#include "Corvane.Runtime/rendering/meshes/SimpleLineRenderer.h"

#include "Corvane.Runtime/foundation/MeshExtensions.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"

namespace Corvane {

Color ColorGradient::At(float at) const {
    if (keys.empty()) return {};
    // The first key beyond `at`, so of two keys at one place the later counts and the divisor
    // below isn't 0. Keys at 0 and 0.5 give t = 0.25 for 0.125.
    const auto after = std::ranges::upper_bound(keys, at, {}, &Key::at);
    if (after == keys.begin() || after == keys.end()) return (after == keys.begin() ? keys.front() : keys.back()).color;
    const Color a = after[-1].color, b = after->color;
    const float t = (at - after[-1].at) / (after->at - after[-1].at);
    return {std::lerp(a.r, b.r, t), std::lerp(a.g, b.g, t), std::lerp(a.b, b.b, t), std::lerp(a.a, b.a, t)};
}

Mesh SimpleLineRenderer::GetLineMesh(std::span<const Vec3> points) const {
    Mesh mesh;
    // An open line has one segment fewer than points; without points the loop isn't entered in
    // either case.
    const int count = static_cast<int>(points.size()) - (loop ? 0 : 1);
    float length = 0;
    for (int j = 0; j < count; j++) {
        const auto index = static_cast<std::size_t>(j);
        const Vec3 from = points[index], to = points[(index + 1) % points.size()];
        // `up` must not run along a segment, as the cross product would be zero and give no side.
        const Vec3 ahead = Normalized(to - from), side = Normalized(Cross(ahead, up)) * (lineWidth / 2);
        // Segments must be longer than `lineWidth`, or the shortened ends pass each other.
        const Vec3 shorter = corner ? ahead * (lineWidth / 2) : Vec3();
        const Vec3 start = from + shorter, end = to - shorter;
        mesh.vertices.insert(mesh.vertices.end(), {start - side, start + side, end - side, end + side});

        const float before = std::exchange(length, length + (to - from).Length());
        const bool tiles = textureTile && lineWidth > 0;
        // Tiled with width 2, segments of 6 and 4 run from 0 to 3 and from 3 to 5.
        const float u0 = tiles ? before / lineWidth : 0, u1 = tiles ? length / lineWidth : 1;
        mesh.uv.insert(mesh.uv.end(), {{u0, uvBl.y}, {u0, uvTl.y}, {u1, uvBr.y}, {u1, uvTr.y}});

        for (const int vertex : {0, 1, 3, 0, 3, 2}) mesh.triangles.push_back(4 * j + vertex);
        if (!loop && j == count - 1) break;
        // Joins this end to the next start; in a loop of 3 segments, vertices 12 and 13 wrap to 0
        // and 1.
        for (const int vertex : {2, 3, 5, 2, 5, 4}) mesh.triangles.push_back((4 * j + vertex) % (4 * count));
    }
    // Done last, as it needs the whole length: tiled, with u = 3, width 2 and length 10, it asks
    // for 0.6.
    if (useColorGrandient)
        for (const Vec2 uv : mesh.uv) mesh.colors.push_back(gradient.At(length > 0 ? lineWidth * uv.x / length : 0));
    return mesh;
}

void SimpleLineRenderer::CreateMesh() {
    if (positions.empty()) return;
    const auto whole = std::make_shared<Mesh>();
    if (shadow) {
        std::vector<Vec3> moved = positions;
        for (Vec3& point : moved) point = point + shadowOffset;
        *whole = GetLineMesh(moved);
        // Set with a gradient too, so the shadow has one plain colour.
        SetColor(*whole, color * Color{0.5f, 0.5f, 0.5f, 1});
    }
    Mesh line = GetLineMesh(positions);
    if (!useColorGrandient) SetColor(line, color);
    Append(*whole, line);
    Object().GetOrAdd<MeshRenderer>().SetMesh(whole);
}

void SimpleLineRenderer::SetMaterial(MaterialPtr material) {
    auto& renderer = Object().GetOrAdd<MeshRenderer>();
    renderer.SetMaterial(std::move(material));
    // Nothing else here applies `renderOrder`, so a later change needs another SetMaterial().
    renderer.SetSortingOrder(renderOrder);
}

void SimpleLineRenderer::Started() {
    if (createOnStart) CreateMesh();
}

ELEMENT(SimpleLineRenderer)
    .With<MeshRenderer>()
    .Value("color", &SimpleLineRenderer::color)
    .Value("lineWidth", &SimpleLineRenderer::lineWidth)
    .Value("shadow", &SimpleLineRenderer::shadow)
    .Value("shadowOffset", &SimpleLineRenderer::shadowOffset)
    .Value("up", &SimpleLineRenderer::up)
    .Value("createOnStart", &SimpleLineRenderer::createOnStart)
    .Value("loop", &SimpleLineRenderer::loop)
    .Value("textureTile", &SimpleLineRenderer::textureTile)
    .Value("corner", &SimpleLineRenderer::corner)
    .Value("renderOrder", &SimpleLineRenderer::renderOrder);

}  // namespace Corvane
