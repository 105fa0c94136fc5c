#pragma once

#include <string>

namespace Korrund {

// The message for a refused request: the row "ERROR_" + error of the table "gui", or else the row `error`.
std::string RefusalText(const std::string& error);

}  // namespace Korrund
