#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/Template.h"

namespace Corvane {

// Each outline of an SVG path as a path of its own, without spaces in it. Filled one by one, they close its holes and
// cuts. Throws an Error for what is no path.
std::vector<std::string> SeparateOutlines(std::string_view path);

// Measures the silhouette `art` for a figure that is `h` high, and adds what the template "field/carving" asks for.
void MeasureCarving(Values& values, const Silhouettes& silhouettes);

}  // namespace Corvane
