#pragma once

#include <cstdint>
#include <vector>

#include "clientdll/ServerNumbers.h"

namespace Korrund {

struct MatchNumbers {
    static constexpr auto Section = "matches";

    std::int32_t wonMedals = 0;
    std::vector<std::int32_t> lostMedals;  // price of a defeat by league; the last one is also for the rest
    float lostGold = 0;                    // gold for a match that isn't won, as a share of a win's gold
    double shortestSearch = 0, longestUsualSearch = 0;  // seconds
    double shareOfLongSearches = 0;
    double leastOverrun = 0, mostOverrun = 0;  // seconds for which a long search goes on after bots are offered
    float heroFollows = 0;                     // a hero runs after a foe until he is this far from where he was sent
    double heroRests = 0;                      // after so many seconds without fighting or being hit a hero recovers
    float heroRecovers = 0;                    // the share of his full health that he then gets back each second
    FIELDS(MatchNumbers, wonMedals, lostMedals, lostGold, shortestSearch, longestUsualSearch, shareOfLongSearches,
           leastOverrun, mostOverrun, heroFollows, heroRests, heroRecovers)
};

// How well a bot with that many medals plays. Values between two entries are interpolated.
struct BotSkill {
    std::int32_t medals = 0;
    float thinkTime = 0;  // seconds from one decision to the next
    float mistakes = 0;   // share of its plays that use a random card at a random place
    FIELDS(BotSkill, medals, thinkTime, mistakes)
};

struct Range {
    float least = 0, most = 0;
    FIELDS(Range, least, most)
};

struct BotNumbers {
    static constexpr auto Section = "bots";

    std::vector<BotSkill> skills;  // in order of medals
    float differences = 1;         // players differ: the quickest thinks this many times faster than `skills` says, the
                                   // slowest this many times slower
    std::vector<float> trainerThinkTimes;  // indexed by difficulty
    // After `defeatsBeforeHelp` defeats in a row, a player's opponents think longer: by the share `helpPerDefeat`, and
    // by the same for each further defeat, `mostHelp` times in all.
    std::int32_t defeatsBeforeHelp = 0;
    float helpPerDefeat = 0;
    std::int32_t mostHelp = 0;

    // Habits: each player gets a random value from each range.
    Range patience;           // energy that he saves for an attack, added to `usualEnergy`
    Range loyalty;            // preference for the lane of his last attack
    Range heroHelps;          // his hero joins the defence when a foe is this deep in his half
    Range heroFlees;          // his hero retreats below this share of his health
    float escorts = 0;        // share of the players whose heroes follow strong attacks
    float escortedWorth = 0;  // minimum worth of such an attack, in energy

    float heroLooks = 0;     // seconds between two looks at its hero, if it decides more seldom than that
    float usualEnergy = 0;   // energy that a bot saves for an attack
    float answersFrom = 0;   // it defends against foes that are this deep in its half
    float crowding = 0;      // how strongly it avoids lanes with foes
    float spellCaution = 0;  // factor of a spell's estimated effect, which is mostly too high
    FIELDS(BotNumbers, skills, differences, trainerThinkTimes, defeatsBeforeHelp, helpPerDefeat, mostHelp, patience,
           loyalty, heroHelps, heroFlees, escorts, escortedWorth, heroLooks, usualEnergy, answersFrom, crowding,
           spellCaution)
};

}  // namespace Korrund
