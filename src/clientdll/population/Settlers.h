#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "clientdll/population/LookUp.h"
#include "clientdll/population/Population.h"

// What the files that make the population and let it live share. Features need Population.h only.

namespace Korrund {

struct Homeland {
    std::string code;
    std::int32_t weight = 0;
    std::int32_t utc = 0;  // hours by which its clocks are ahead
    FIELDS(Homeland, code, weight, utc)
};

struct PopulationNumbers {
    static constexpr auto Section = "population";

    std::uint64_t seed = 0;
    std::int32_t players = 0, playersPerClan = 0;
    double shareInClans = 0;
    std::vector<std::int32_t> leagueWeights;  // from the lowest league up
    std::int32_t highestMedals = 0;
    double shareOfDaysOff = 0;  // on which an inhabitant plays no match
    std::vector<Homeland> countries;
    std::vector<std::string> givenNames, adjectives, creatures, titles, places;  // what names are made of
    std::vector<std::string> mottos;                                             // of clans
    FIELDS(PopulationNumbers, seed, players, playersPerClan, shareInClans, leagueWeights, highestMedals, shareOfDaysOff,
           countries, givenNames, adjectives, creatures, titles, places, mottos)
};

// Those whose hours end at the same hour of the day, by that hour.
struct Leavers {
    std::vector<std::string> players;
    FIELDS(Leavers, players)
};

// Gives him a deck that his highest league plays, with the levels that go with it.
void Equip(World& world, Player& player, Chance chance);

// Adds to his statistics what so many matches with that deck are likely to have brought.
void CountCardsPlayed(Statistics& statistics, std::span<const PublicCard> deck, int matches, Chance& chance);

// The first clans, of players of like medals. `players` are ordered by league.
void FoundClans(World& world, std::vector<Player*> players, Chance chance);

}  // namespace Korrund
