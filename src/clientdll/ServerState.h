#pragma once

#include <cstdint>
#include <string>

#include "base/Fields.h"

namespace Korrund {

// The servers' data that belongs to no player.
struct ServerState {
    std::int64_t clockAhead = 0;                  // milliseconds from World::SteadyTime() to the servers' clock
    std::int64_t steadyTime = 0, deviceTime = 0;  // milliseconds since 1970: the last stored World::SteadyTime(), and
                                                  // the device's clock at that moment
    std::string boot;                             // the machine's start since which `matchClock` holds
    std::int64_t matchClock = 0;                  // milliseconds from the machine's uptime to World::MatchTime(), as
                                                  // long as `clockAhead` is 0
    std::uint64_t random = 0;
    std::int32_t lastPlayer = 0;      // number of the newest player
    std::int64_t maintenanceEnd = 0;  // milliseconds since 1970; 0 or past: no maintenance
    bool mixesDecks = false;          // bots draw their decks from all cards
    std::int64_t seasonShift = 0;     // days by which this world's seasons begin later than the game's data says
    FIELDS(ServerState, clockAhead, steadyTime, deviceTime, boot, matchClock, random, lastPlayer, maintenanceEnd,
           mixesDecks, seasonShift)
};

}  // namespace Korrund
