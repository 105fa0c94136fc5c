#pragma once

#include <cstdint>
#include <vector>

#include "clientdll/ServerNumbers.h"

namespace Korrund {

struct MatchNumbers {
    static constexpr auto Section = "matches";

    std::int32_t wonMedals = 0;
    std::vector<std::int32_t> lostMedals;               // by league: who begins loses little
    float lostGold = 0;                                 // without a win, as a share of its gold
    double shortestSearch = 0, longestUsualSearch = 0;  // seconds
    double shareOfLongSearches = 0;
    double leastOverrun = 0, mostOverrun = 0;  // seconds that a long one goes on after bots are offered
    // Seconds that a bot looks before it acts.
    std::vector<float> thinkTimes;         // by league
    std::vector<float> trainerThinkTimes;  // by difficulty
    FIELDS(MatchNumbers, wonMedals, lostMedals, lostGold, shortestSearch, longestUsualSearch, shareOfLongSearches,
           leastOverrun, mostOverrun, thinkTimes, trainerThinkTimes)
};

}  // namespace Korrund
