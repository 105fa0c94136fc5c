#pragma once

#include "Tovrenn.Contract/ClanRecords.h"

// Example messages for the fake presenter, ready for ClanChat.

namespace Korrund {

// A text message by the named member; "me" is the player.
ClanMessage SampleMessage(std::string id, const std::string& author, std::string text, Time time);
std::vector<ClanMessage> SampleChat(Time now);  // one message of each kind, all from the last minutes

}  // namespace Korrund
