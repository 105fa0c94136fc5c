#pragma once

#include <string>
#include <vector>

namespace Korrund {

// For designers. Both functions start the native library, and end it.
std::string GameDataSheet();              // the game's data as readable text
std::vector<std::string> CheckContent();  // one line for each mistake

}  // namespace Korrund
