#pragma once

#include <string_view>

namespace Korrund {

// Decides the order of players that are equal otherwise: alphabetically by name, then by id.
bool IsListedBefore(std::string_view name, std::string_view id, std::string_view otherName, std::string_view otherId);

}  // namespace Korrund
