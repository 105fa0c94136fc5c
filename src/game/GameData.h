#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "Corvane.Runtime/foundation/XmlLocalizer.h"

namespace Korrund {

// Connects StaticDataManager with the native library's data, and with the given function for texts.
void ConnectGameData(std::function<std::string(std::string_view table, std::string_view key)> text);

// The texts beside the program in their source form, for tools that run without the game.
XmlLocalizer WrittenTexts(const std::string& language = "english");

}  // namespace Korrund
