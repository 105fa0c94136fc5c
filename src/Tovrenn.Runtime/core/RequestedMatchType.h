#pragma once

#include "base/Enum.h"

namespace Korrund {

ENUM(ERequestedMatchType, Ranking, FriendlyDuel, ClanMatch, Event, Training, Spectate)

// The kind of match that was last asked for: the wait and the match's screens go by it. Whoever asks for a match sets
// it first. It stays from one session to the next.
ERequestedMatchType RequestedMatchType();
void SetRequestedMatchType(ERequestedMatchType type);

}  // namespace Korrund
