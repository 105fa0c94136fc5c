#pragma once

#include <string>
#include <vector>

namespace Korrund {

// For designers. Both start the native library for themselves, and end it.
std::string GameDataSheet();              // what the game's data decides, to be read
std::vector<std::string> CheckContent();  // one line for each mistake in it

}  // namespace Korrund
