#pragma once

#include "base/Enum.h"

namespace Korrund {

ENUM(ERequestedMatchType, Ranking, FriendlyDuel, ClanMatch, Event, Training, Spectate)

// The kind of match that was last requested. Screens after the match depend on it. Set it before requesting a
// match. It is kept from one session to the next.
ERequestedMatchType RequestedMatchType();
void SetRequestedMatchType(ERequestedMatchType type);

// The kind of match that the player waits for now. A link that leads to a match to watch changes only this, until the
// next request.
ERequestedMatchType AwaitedMatchType();
void AwaitLinkedMatch();

}  // namespace Korrund
