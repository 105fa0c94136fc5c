#pragma once

#include <string>
#include <vector>

#include "clientdll/Registered.h"
#include "clientdll/match/MatchRecord.h"

namespace Korrund {

class OnlineMatch;
class World;

// Of a match that has ended: its players by seat, none of them `isHuman`, and no rewards.
MatchResultData ResultOf(const OnlineMatch& match);

// Gives every contestant of a match that has ended what it brings him, unless another phone has done that. Answers
// their gains by seat; none when the world has forgotten the match.
std::vector<MatchGains> SettleMatch(World& world, const OnlineMatch& match);

// For a match that begins now: when all its phones have left it, whichever comes next computes and settles it.
void SettleEvenIfAbandoned(World& world, std::uint64_t matchId);

// He has heard how his match ended, or is in another one now. A settled match goes with its last seat.
void LeaveSeat(World& world, const std::string& dbid);

// ON_MATCH_SETTLED(AddPoints) lets `void AddPoints(World&, const MatchRecord&, const MatchResultData&)` hear of every
// match once, in the change of the world that settles it. Contestants and the result's players are in the same order.
struct SettledMatchListener {
    void (*hear)(World& world, const MatchRecord& match, const MatchResultData& result);
};
#define ON_MATCH_SETTLED(function) \
    static const ::Korrund::Registered<::Korrund::SettledMatchListener> onSettled##function({function});

}  // namespace Korrund
