#pragma once

#include <string_view>

namespace Korrund {

// Whether a name or message holds a word that nobody should have to read, in any letter case.
bool HasForbiddenWord(std::string_view text);

}  // namespace Korrund
