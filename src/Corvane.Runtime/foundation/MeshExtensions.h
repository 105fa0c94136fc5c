#pragma once

#include "Engine/Drawing/Mesh.h"

namespace Corvane {

// Gives every vertex that colour.
inline void SetColor(Mesh& mesh, Color color) {
    mesh.colors.assign(mesh.vertices.size(), color);
}

}  // namespace Corvane
