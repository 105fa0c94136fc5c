#pragma once

#include <optional>
#include <string>

#include "base/Time.h"

namespace Korrund {

class World;

struct Presence {
    bool isOnline = false;
    Corvane::Time since;  // when he came, or was last seen
};

// An inhabitant is online in his hours, a real player while his phone reports and a little longer.
Presence PresenceOf(World& world, const std::string& dbid);

// His phone is there. Answers when it has to say so again.
Corvane::Time ReportPresence(World& world, const std::string& dbid);

// He counts as online for so long, whatever his hours: an inhabitant who plays a match.
void KeepOnline(World& world, const std::string& dbid, double seconds);

// For developers: he is online or away from now on, whatever else is true; without a value, no longer.
void ForcePresence(World& world, const std::string& dbid, std::optional<bool> isOnline);

}  // namespace Korrund
