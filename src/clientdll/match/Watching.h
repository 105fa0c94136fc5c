#pragma once

#include <cstdint>

namespace Korrund {

class Connection;
struct MatchRecord;
struct RequestSpectateBody;

// Brings the phone into a running match of the world that fits, or into "requestmatch" until there is one. Nothing
// changes for a player who is busy, nor where the wish names what there isn't.
void FindMatchToWatch(Connection& connection, const RequestSpectateBody& wish);

// Enters it as it stands now, and is counted among its watchers. False, and it is settled, when it is over.
bool WatchMatch(Connection& connection, const MatchRecord& match);
void StopWatching(Connection& connection, std::uint64_t matchId);  // the others hear of it a moment later

// After the world has changed: the phone's match learns who watches it.
void NoteWatchers(Connection& connection);

std::uint32_t SimulatedWatchersOf(const MatchRecord& match);  // at its start: a few in the high leagues

}  // namespace Korrund
