#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Korrund {

// From here on StaticDataManager has its data from the native library, and texts for players from the given function.
void ConnectGameData(std::function<std::string(std::string_view table, std::string_view key)> text);

}  // namespace Korrund
