#pragma once

#include <string>
#include <string_view>

namespace Korrund {

struct ClanMessage;

// What the chat shows for a message: a notice in the player's language, or what its author wrote. It needs its
// `author`, and a notice must have been parsed.
std::string FormatMessage(const ClanMessage& message);

// Without tags that have a value, and without closing ones: "<color=red>", "</b>". A tag reaches to the last ">" before
// white space.
std::string FilterTags(std::string_view text);

}  // namespace Korrund
