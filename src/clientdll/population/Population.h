#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Fields.h"
#include "clientdll/Chance.h"
#include "clientdll/Registered.h"

// The world's simulated players, its inhabitants. Each is a Player like any other, in the same table and under the same
// rules, with an additional record of his habits.

namespace Korrund {

class World;
struct Player;

struct Inhabitant {                         // The habits of a simulated player, by his dbid.
    std::int32_t number = 0;                // seed of his random numbers
    std::int32_t firstHour = 0, hours = 0;  // when he is online each day, in UTC
    std::int32_t matches = 0;               // number of matches on a usual day
    std::int32_t skill = 0;                 // the medals at which he wins as many as he loses
    FIELDS(Inhabitant, number, firstHour, hours, matches, skill)

    std::int32_t LeavingHour() const { return (firstHour + hours) % 24; }
};

// Settings for all simulated players.
struct Population {
    std::uint64_t seed = 0;
    bool isQuiet = false;  // they act only when they are asked
    FIELDS(Population, seed, isQuiet)
};

// Creates players and clans from the seed in the servers' numbers, unless the world has them. 0: the number that is set
// there.
void Populate(World& world, int players = 0);

const Inhabitant* FindInhabitant(World& world, const std::string& dbid);  // null for a real player
// For commands: the player with that dbid or name; simulated players are searched first. Throws an Error when there is
// none.
Player& PlayerCalled(World& world, const std::string& name);

bool IsQuiet(World& world);  // check it before a simulated player acts on his own
void SetQuiet(World& world, bool isQuiet);

// His random numbers for that day, the same whenever the day is caught up. Continue with For(purpose).
Chance ChanceOfDay(World& world, const Inhabitant& inhabitant, std::int64_t day);

// The drawn matches of a simulated player's day, computed when his hours end.
struct DrawnDay {
    int matches = 0, wins = 0, stars = 0;
    Chance chance;  // for further draws of that day
};

// ON_DRAWN_DAY(EarnPoints) calls `void EarnPoints(World&, Player&, DrawnDay)`. It runs 1,500 times for each day that is
// caught up, so it must be fast.
struct DrawnDayListener {
    void (*hear)(World& world, Player& inhabitant, DrawnDay day);
};
#define ON_DRAWN_DAY(function) \
    static const ::Korrund::Registered<::Korrund::DrawnDayListener> onDrawnDay##function({function});

}  // namespace Korrund
