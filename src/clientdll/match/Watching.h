#pragma once

#include <cstdint>

namespace Korrund {

class Connection;
struct MatchRecord;
struct RequestSpectateBody;

// Brings the phone into a suitable running match, or into "requestmatch" until there is one. Does nothing when the
// player is busy, or when the request names something unknown.
void FindMatchToWatch(Connection& connection, const RequestSpectateBody& wish);

// Enters the match as it stands now, as a spectator. If it is over, or can't be computed, it is settled, and the
// function returns false.
bool WatchMatch(Connection& connection, const MatchRecord& match);
void StopWatching(Connection& connection, std::uint64_t matchId);  // other phones are told a moment later

// Called after a change of the world: updates the spectators of the phone's match.
void NoteWatchers(Connection& connection);

// number at the start of a match: a few in the higher leagues
std::uint32_t SimulatedWatchersOf(const MatchRecord& match);

}  // namespace Korrund
