#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/Template.h"

namespace Corvane {

// Splits an SVG path into one path for each outline, without spaces. Filled separately, they also cover its holes.
// Throws an Error for an invalid path.
std::vector<std::string> SeparateOutlines(std::string_view path);

// Measures the silhouette `art` for a figure with the height `h`, and adds the values that the template "field/carving"
// needs.
void MeasureCarving(Values& values, const Silhouettes& silhouettes);

}  // namespace Corvane
