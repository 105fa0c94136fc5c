/*
 * Hands the triangles of a mesh to the painter as quads, in pairs where possible.
 */
#include "Engine/Drawing/Mesh.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void MeshRenderer::SetMesh(std::shared_ptr<Mesh> mesh) {
    mesh_ = std::move(mesh);
    Repaint();
}

void MeshRenderer::Paint(Painter& painter) {
    if (!mesh_) return;
    const auto corner = [this](int vertex) {
        const auto i = static_cast<std::size_t>(vertex);
        // at() throws for an index outside the vertices, also for a negative one, which becomes
        // huge in the cast.
        return Painter::SpaceCorner{mesh_->vertices.at(i), i < mesh_->uv.size() ? mesh_->uv[i] : Vec2(),
                                    i < mesh_->colors.size() ? mesh_->colors[i] : Color()};
    };
    const std::vector<int>& t = mesh_->triangles;
    for (std::size_t i = 0; i + 2 < t.size(); i += 3) {
        // Two consecutive triangles that share a corner make a quad.
        const bool isQuad = i + 5 < t.size() && t[i + 3] == t[i] && t[i + 4] == t[i + 2];
        // The indices 0, 1, 2, 0, 2, 3 become the quad 0, 1, 2, 3. A triangle on its own repeats
        // its third corner.
        painter.SpaceQuad(nullptr, {corner(t[i]), corner(t[i + 1]), corner(t[i + 2]), corner(t[i + (isQuad ? 5 : 2)])});
        if (isQuad) i += 3;
    }
}

ELEMENT(MeshRenderer).Like("Renderer");

}  // namespace Corvane
