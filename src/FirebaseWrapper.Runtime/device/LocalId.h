#pragma once

#include <string>
#include <string_view>

namespace Corvane {

// A name that a service gives to this device at the first use, and that stays in the preference `key`.
std::string LocalId(std::string_view key);

}  // namespace Corvane
