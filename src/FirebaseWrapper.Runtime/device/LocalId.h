#pragma once

#include <string>
#include <string_view>

namespace Corvane {

std::string RandomId();

// A random identifier of this device for a service, created at the first use and stored in the preference `key`.
std::string LocalId(std::string_view key);

}  // namespace Corvane
