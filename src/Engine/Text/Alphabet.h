#pragma once

#include <string>
#include <string_view>

namespace Corvane {

// Texts stand in the order of the alphabet when they are sorted by this: case and accents don't count.
std::string AlphabeticalKey(std::string_view text);

}  // namespace Corvane
