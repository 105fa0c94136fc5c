#pragma once

#include <optional>
#include <string>

#include "base/Time.h"

namespace Korrund {

class World;

struct Presence {
    bool isOnline = false;
    Time since;  // when he came online, or was last seen
};

// A simulated player is online in his daily hours, a real player while his phone reports and shortly after.
Presence PresenceOf(World& world, const std::string& dbid);

// Reports that his phone is online, more often while it waits for a match. Returns when the next report is due.
Time ReportPresence(World& world, const std::string& dbid, bool waits);

// Whether a match with him can begin: a real player's phone must have reported a moment ago, as it does while it waits.
bool IsAtHand(World& world, const std::string& dbid);

// Refuses a match with him otherwise. He may be using another app for a moment, perhaps to tell somebody of the match,
// so his request stays open.
void RequireAtHand(World& world, const std::string& dbid);

// Lets a simulated player who plays a match count as online for that long, whatever his hours.
void KeepOnline(World& world, const std::string& dbid, double seconds);

// For developers: sets whether he counts as online; without a value, ends that.
void ForcePresence(World& world, const std::string& dbid, std::optional<bool> isOnline);

}  // namespace Korrund
