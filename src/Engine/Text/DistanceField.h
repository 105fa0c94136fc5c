#pragma once

#include <cstdint>
#include <vector>

namespace Corvane {

// Turns coverage (one byte a pixel) into a field of half that size: 128 at the edge, more inside, and 0 at `spread`
// pixels of the field outside. The bitmap must have even sides and a margin around the shape.
std::vector<std::uint8_t> MakeDistanceField(const std::vector<std::uint8_t>& coverage, int width, int height,
                                            float spread);

}  // namespace Corvane
