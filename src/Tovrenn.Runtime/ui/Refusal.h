#pragma once

#include <string>

namespace Korrund {

// What the player is told for a word that the servers have refused with: the row "ERROR_" + word of the table "gui",
// or else the row of the word itself.
std::string RefusalText(const std::string& error);

}  // namespace Korrund
