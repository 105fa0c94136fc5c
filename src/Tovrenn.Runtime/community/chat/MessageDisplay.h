#pragma once

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

// A copy of a message with all that its row shows: who its author, editor, actor and players are, and which reactions
// are the player's. It is `dirty`. Names of those outside the clan come from the PlayerProfilesCache.
ClanMessage PreparedForDisplay(ClanMessage message, const ClanData& clan, const std::string& playerId);

}  // namespace Korrund
