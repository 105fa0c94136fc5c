#pragma once

#include "Engine/Drawing/Mesh.h"

namespace Corvane {

// Gives every vertex that colour.
inline void SetColor(Mesh& mesh, Color color) {
    mesh.colors.assign(mesh.vertices.size(), color);
}

// Adds the other's triangles behind its own, moved by the matrix. Both have texture coordinates and colours.
inline void Append(Mesh& mesh, const Mesh& other, const Matrix& moved = {}) {
    for (const int vertex : other.triangles) mesh.triangles.push_back(static_cast<int>(mesh.vertices.size()) + vertex);
    for (const Vec3 vertex : other.vertices) mesh.vertices.push_back(moved.Point(vertex));
    mesh.uv.insert(mesh.uv.end(), other.uv.begin(), other.uv.end());
    mesh.colors.insert(mesh.colors.end(), other.colors.begin(), other.colors.end());
}

}  // namespace Corvane
