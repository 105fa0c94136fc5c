#pragma once

#include <string>
#include <vector>

#include "clientdll/Registered.h"
#include "clientdll/match/SharedMatch.h"

namespace Korrund {

class World;

// The result of a finished match: its players by seat, none of them `isHuman`, and without rewards.
MatchResultData ResultOf(const OnlineMatch& match);

// Gives every contestant of a finished match his rewards, unless another phone has done that. Returns them by seat;
// empty when the match no longer exists.
std::vector<MatchGains> SettleMatch(World& world, const OnlineMatch& match);

// Call it for a match that begins: if all its phones leave it, the next phone computes and settles it. A match that
// can't be computed, because the game's data has changed for example, ends without a result: nobody wins or loses
// anything. With `seconds` 0 that is found out at once.
void SettleEvenIfAbandoned(World& world, std::uint64_t matchId, double seconds = SharedMatch::Longest);

// The player has seen the match's result, or it has none.
void LeaveSeat(World& world, const std::string& dbid, std::uint64_t matchId);

// Deletes settled matches whose result everybody has seen. Call it when another match begins: until then, a second
// phone of a player, or a spectator, may still show the result.
void ForgetOldMatches(World& world);

// ON_MATCH_SETTLED(AddPoints) calls `void AddPoints(World&, const MatchRecord&, const MatchResultData&)` once for every
// match, in the change of the world that settles it. Contestants and the result's players have the same order.
struct SettledMatchListener {
    void (*hear)(World& world, const MatchRecord& match, const MatchResultData& result);
};
#define ON_MATCH_SETTLED(function) \
    static const ::Korrund::Registered<::Korrund::SettledMatchListener> onSettled##function({function});

}  // namespace Korrund
