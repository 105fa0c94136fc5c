#pragma once

#include <string>
#include <string_view>

namespace Corvane {

// Both know the letters of ASCII only: they are for identifiers, not for what players read.
std::string LowerCase(std::string_view text);
bool SameIgnoringCase(std::string_view a, std::string_view b);

}  // namespace Corvane
