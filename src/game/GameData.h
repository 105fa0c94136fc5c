#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "Corvane.Runtime/foundation/XmlLocalizer.h"

namespace Korrund {

// From here on StaticDataManager has its data from the native library, and texts for players from the given function.
void ConnectGameData(std::function<std::string(std::string_view table, std::string_view key)> text);

// The texts beside the program as they are written. For what runs without the game around it.
Corvane::XmlLocalizer WrittenTexts(const std::string& language = "english");

}  // namespace Korrund
