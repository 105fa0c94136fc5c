#pragma once

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

// Copies a message and fills in everything that its row shows: its author, editor, actor and players, and which
// reactions are the player's own. The copy is `dirty`. Names of players outside the clan come from PlayerProfilesCache.
ClanMessage PreparedForDisplay(ClanMessage message, const ClanData& clan, const std::string& playerId);

}  // namespace Korrund
