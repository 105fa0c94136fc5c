#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Fields.h"
#include "clientdll/Chance.h"
#include "clientdll/Registered.h"

// The world's simulated players, its inhabitants. Each is a Player like any other, in the same table and under the same
// rules; what he has beside that is his habits.

namespace Korrund {

class World;
struct Player;

struct Inhabitant {                         // by his dbid
    std::int32_t number = 0;                // his draws go by it
    std::int32_t firstHour = 0, hours = 0;  // when he is online each day, in UTC
    std::int32_t matches = 0;               // that he plays on a usual day
    std::int32_t skill = 0;                 // the medals at which he wins as many as he loses
    FIELDS(Inhabitant, number, firstHour, hours, matches, skill)

    std::int32_t LeavingHour() const { return (firstHour + hours) % 24; }
};

// What is true of them all.
struct Population {
    std::uint64_t seed = 0;
    bool isQuiet = false;  // they do nothing unasked
    FIELDS(Population, seed, isQuiet)
};

// Makes players and clans from the seed in the servers' numbers, unless the world has them. 0: as many as stand there.
void Populate(World& world, int players = 0);

const Inhabitant* FindInhabitant(World& world, const std::string& dbid);  // null for a real player
// For commands: the player with that dbid or name, an inhabitant first. An Error when there is none.
Player& PlayerCalled(World& world, const std::string& name);

bool IsQuiet(World& world);  // ask before an inhabitant does something that nobody asked for
void SetQuiet(World& world, bool isQuiet);

// His own draws for that day: the same whenever and by whomever the day is caught up. Go on with For(purpose).
Chance ChanceOfDay(World& world, const Inhabitant& inhabitant, std::int64_t day);

// When his hours end, an inhabitant's matches of that day are drawn, not played.
struct DrawnDay {
    int matches = 0, wins = 0, stars = 0;
    Chance chance;  // for what else follows from them
};

// ON_DRAWN_DAY(EarnPoints) calls `void EarnPoints(World&, Player&, DrawnDay)`. It runs 1,500 times for each day that is
// caught up: keep it light.
struct DrawnDayListener {
    void (*hear)(World& world, Player& inhabitant, DrawnDay day);
};
#define ON_DRAWN_DAY(function) \
    static const ::Korrund::Registered<::Korrund::DrawnDayListener> onDrawnDay##function({function});

}  // namespace Korrund
