#pragma once

#include <filesystem>

#include "content/Template.h"

namespace Corvane {

// Draws the flow map of the first <FlowMapRenderer> in a file of scenes or templates, with one square for each pixel.
// Of its maps and influences only `position` and the y of `angles` are used. Throws an Error when the file has none.
Drawing DrawFlow(const std::filesystem::path& file);

}  // namespace Corvane
