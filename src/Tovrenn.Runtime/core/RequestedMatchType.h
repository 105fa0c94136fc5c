#pragma once

#include "base/Enum.h"

namespace Korrund {

ENUM(ERequestedMatchType, Ranking, FriendlyDuel, ClanMatch, Event, Training, Spectate)

// The kind of match that was last requested. The waiting screen and the match's screens depend on it. Set it before
// requesting a match. It is kept from one session to the next.
ERequestedMatchType RequestedMatchType();
void SetRequestedMatchType(ERequestedMatchType type);

}  // namespace Korrund
