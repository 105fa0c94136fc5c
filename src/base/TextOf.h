#pragma once

#include <string>

#include "base/Namespaces.h"

namespace Corvane {

// A copy of a C text; empty for none.
inline std::string TextOf(const char* text) {
    return text ? text : "";
}

}  // namespace Corvane
