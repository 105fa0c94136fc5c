#pragma once

#include <filesystem>

#include "content/Template.h"

namespace Corvane {

// The flow map of the first <FlowMapRenderer> in a file of scenes or templates, a square for each pixel. Its maps and
// their influences count with their own `position` and the y of their `angles`. Throws an Error when there is none.
Drawing DrawFlow(const std::filesystem::path& file);

}  // namespace Corvane
