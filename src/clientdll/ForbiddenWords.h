#pragma once

#include <string_view>

namespace Korrund {

// True when a name or message contains an offensive word, in any letter case.
bool HasForbiddenWord(std::string_view text);

}  // namespace Korrund
