#pragma once

#include <string>

namespace Korrund {

struct ClanMessage;

// What the chat shows for a message: a notice in the player's language, or what its author wrote. It needs its
// `author`, and a notice must have been parsed.
std::string FormatMessage(const ClanMessage& message);

}  // namespace Korrund
