#pragma once

#include <string_view>

#include "Tovrenn.StaticData/ComponentTable.h"

namespace Korrund {

// The class by its name in the designers' files: "GMatchMobile", or "Avatar" where several codes share a class. Null
// when there is none.
const ComponentClass* FindComponentNamed(std::string_view name);

}  // namespace Korrund
