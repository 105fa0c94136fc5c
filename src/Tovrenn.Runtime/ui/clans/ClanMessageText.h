#pragma once

#include <string>

namespace Korrund {

struct ClanMessage;

// The text that the chat shows for a message: a notice in the player's language, or the author's text. The message's
// `author` must be set, and a notice must have been parsed.
std::string FormatMessage(const ClanMessage& message);

}  // namespace Korrund
