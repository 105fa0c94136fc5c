#pragma once

#include <string_view>

namespace Korrund {

// The order of players that are otherwise equal in a list: by name as the alphabet has it, then by id.
bool IsListedBefore(std::string_view name, std::string_view id, std::string_view otherName, std::string_view otherId);

}  // namespace Korrund
