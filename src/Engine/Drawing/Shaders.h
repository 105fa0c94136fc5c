#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Drawing/Painting.h"

namespace Corvane::Shaders {

// The sources of a program for that kind of vertex. An empty name is the usual shader.
std::string Vertex(VertexKind kind, std::string_view name);
std::string Fragment(VertexKind kind, int pages, std::string_view name, const std::vector<std::string>& keywords);
bool TakesPages(std::string_view name);

}  // namespace Corvane::Shaders
