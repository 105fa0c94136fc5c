#pragma once

#include <string>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// These two handle ASCII letters only: they are for identifiers, not for texts that players read.
std::string LowerCase(std::string_view text);
bool SameIgnoringCase(std::string_view a, std::string_view b);

// A text for players in capital letters, in any language.
std::string Capitals(std::string_view text);

}  // namespace Corvane
