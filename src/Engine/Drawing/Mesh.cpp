#include "Engine/Drawing/Mesh.h"

namespace Corvane {

void MeshRenderer::SetMesh(std::shared_ptr<Mesh> mesh) {
    mesh_ = std::move(mesh);
    Repaint();
}

void MeshRenderer::Paint(Painter& painter) {
    if (!mesh_) return;
    const auto corner = [this](int vertex) {
        const auto i = static_cast<std::size_t>(vertex);
        const Vec3 at = mesh_->vertices.at(i);
        return Painter::Corner{{at.x, at.y},
                               i < mesh_->uv.size() ? mesh_->uv[i] : Vec2(),
                               i < mesh_->colors.size() ? mesh_->colors[i] : Color()};
    };
    for (std::size_t i = 0; i + 2 < mesh_->triangles.size(); i += 3) {
        const Painter::Corner last = corner(mesh_->triangles[i + 2]);
        painter.Quad(nullptr, {corner(mesh_->triangles[i]), corner(mesh_->triangles[i + 1]), last, last});
    }
}

}  // namespace Corvane
