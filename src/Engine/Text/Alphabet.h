#pragma once

#include <string>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// A key for sorting texts alphabetically, without regard to case and accents.
std::string AlphabeticalKey(std::string_view text);

}  // namespace Corvane
