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

struct Interval {
    std::int32_t least = 0, most = 0;
    FIELDS(Interval, least, most)

    int Draw(Chance& chance) const { return chance.Between(least, most); }
};

struct PopulationNumbers {
    static constexpr auto Section = "population";

    std::uint64_t seed = 0;
    std::int32_t players = 0, playersPerClan = 0;
    double shareInClans = 0;
    std::vector<std::int32_t> leagueWeights;  // from the lowest league up
    std::int32_t highestMedals = 0;
    double shareOfDaysOff = 0;      // on which an inhabitant plays no match
    std::int32_t leagueMargin = 0;  // medals between anybody's skill and his league's ends: few drift out of it
    double medalsPerChance = 0;     // so far below his skill he would win every match
    double shareInEvenings = 0;     // of the inhabitants; the others come at any hour
    Interval eveningHours, hoursOnline, matchesADay;
    double cardsPower = 0;  // cards grow faster than medals: their share of all levels is that of the ladder to it
    std::int32_t moreMatchesAtTheTop = 0;
    std::int32_t fewestMembers = 0;
    std::int32_t beginnersMedals = 0;              // a clan that has such a member asks for none
    std::int32_t fullEvery = 0, privateEvery = 0;  // of the clans, from the weakest up
    std::vector<Homeland> countries;
    std::vector<std::string> givenNames, adjectives, creatures, titles, places;  // what names are made of
    std::vector<std::string> mottos;                                             // of clans
    FIELDS(PopulationNumbers, seed, players, playersPerClan, shareInClans, leagueWeights, highestMedals, shareOfDaysOff,
           leagueMargin, medalsPerChance, shareInEvenings, eveningHours, hoursOnline, matchesADay, cardsPower,
           moreMatchesAtTheTop, fewestMembers, beginnersMedals, fullEvery, privateEvery, countries, givenNames,
           adjectives, creatures, titles, places, mottos)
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
