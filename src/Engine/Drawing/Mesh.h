#pragma once

#include <memory>
#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Corvane {

// A shape of triangles, in the coordinates of its object.
struct Mesh {
    std::vector<Vec3> vertices;
    std::vector<Vec2> uv;        // one a vertex, or none
    std::vector<Color> colors;   // one a vertex, or none: white
    std::vector<int> triangles;  // three vertices each
};

// Shows a mesh with the texture "_MainTex" of its material.
class MeshRenderer : public Renderer {
public:
    const std::shared_ptr<Mesh>& GetMesh() const { return mesh_; }
    // Call Repaint() when the mesh itself has changed.
    void SetMesh(std::shared_ptr<Mesh> mesh);
    void Paint(Painter& painter) override;

private:
    std::shared_ptr<Mesh> mesh_;
};

}  // namespace Corvane
