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
    FIELDS(MatchNumbers, wonMedals, lostMedals, lostGold, shortestSearch, longestUsualSearch, shareOfLongSearches,
           leastOverrun, mostOverrun)
};

// How well bots play at so many medals; between two of these, in a straight line.
struct BotSkill {
    std::int32_t medals = 0;
    float thinkTime = 0;  // seconds between two looks at the field
    float mistakes = 0;   // share of its plays that are any card anywhere
    FIELDS(BotSkill, medals, thinkTime, mistakes)
};

struct Range {
    float least = 0, most = 0;
    FIELDS(Range, least, most)
};

struct BotNumbers {
    static constexpr auto Section = "bots";

    std::vector<BotSkill> skills;  // with rising medals
    float differences = 1;         // a quick one thinks so many times faster than `skills` says, a slow one slower
    std::vector<float> trainerThinkTimes;  // by difficulty
    // From so many defeats in a row on, his opponents think longer: by that share for each, so many times at most.
    std::int32_t defeatsBeforeHelp = 0;
    float helpPerDefeat = 0;
    std::int32_t mostHelp = 0;

    // The manners of each player are drawn between these.
    Range patience;           // energy that it saves before it attacks, beyond the usual
    Range loyalty;            // to the lane of its last attack
    Range heroHelps;          // how deep in his half foes have come when the hero joins
    Range heroFlees;          // at which share of his life
    float escorts = 0;        // share of the heroes that follow strong attacks
    float escortedWorth = 0;  // of those attacks, in energy

    float usualEnergy = 0;   // that it saves for an attack
    float answersFrom = 0;   // how deep in its half foes have come when its cards answer
    float crowding = 0;      // how much it avoids lanes with foes
    float spellCaution = 0;  // what strikes or helps often does less than it seems: it counts so many times
    FIELDS(BotNumbers, skills, differences, trainerThinkTimes, defeatsBeforeHelp, helpPerDefeat, mostHelp, patience,
           loyalty, heroHelps, heroFlees, escorts, escortedWorth, usualEnergy, answersFrom, crowding, spellCaution)
};

}  // namespace Korrund
