#pragma once

#include <string>
#include <vector>

#include "clientdll/match/MatchRecord.h"

namespace Korrund {

class OnlineMatch;
class World;

// Of a match that has ended: its players by seat, none of them `isHuman`, and no rewards.
MatchResultData ResultOf(const OnlineMatch& match);

// Gives every contestant of a match that has ended what it brings him, unless another phone has done that. Answers
// their gains by seat; none when the world has forgotten the match.
std::vector<MatchGains> SettleMatch(World& world, const OnlineMatch& match);

// Computes and settles the matches that all their phones have left, and clears away what is over.
void SettleAbandonedMatches(World& world);

// He has heard how his match ended, or is in another one now. A settled match goes with its last seat.
void LeaveSeat(World& world, const std::string& dbid);

// ON_MATCH_SETTLED(AddPoints) lets `void AddPoints(World&, const MatchRecord&, const MatchResultData&)` hear of every
// match once, in the change of the world that settles it. Contestants and the result's players are in the same order.
struct OnMatchSettled {
    using Listener = void (*)(World& world, const MatchRecord& match, const MatchResultData& result);
    explicit OnMatchSettled(Listener listener);
};
#define ON_MATCH_SETTLED(function) static const ::Korrund::OnMatchSettled settled##function(function);

}  // namespace Korrund
