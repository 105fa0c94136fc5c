#pragma once

#include "Tovrenn.Contract/ClanRecords.h"

// What the fake presenter shows, ready for ClanChat.

namespace Korrund {

// A text by the member of that name; "me" is the player.
ClanMessage SampleMessage(std::string id, const std::string& author, std::string text, Corvane::Time time);
std::vector<ClanMessage> SampleChat(Corvane::Time now);  // one of each kind, in the last minutes

}  // namespace Korrund
