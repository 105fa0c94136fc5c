#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "clientdll/population/LookUp.h"
#include "clientdll/population/Population.h"

// Shared by the sources that create and run the population. Features include only Population.h.

namespace Korrund {

struct Homeland {
    std::string code;
    std::int32_t weight = 0;
    std::int32_t utc = 0;  // time zone: hours ahead of UTC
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
    double shareOfDaysOff = 0;  // share of days without matches
    // minimum distance in medals between a player's skill and the limits of his league, so that few leave it
    std::int32_t leagueMargin = 0;
    double medalsPerChance = 0;  // a player who has that many medals less than his skill wins every match
    double shareInEvenings = 0;  // share of players who play in the evening; the others play at any hour
    Interval eveningHours, hoursOnline, matchesADay;
    // exponent: a player's share of all card levels is his position among the leagues to this power
    double cardsPower = 0;
    std::int32_t moreMatchesAtTheTop = 0;
    std::int32_t fewestMembers = 0;
    std::int32_t beginnersMedals = 0;  // clans with a member below these medals require none
    // one in this many clans is full, or private, counted from the weakest
    std::int32_t fullEvery = 0, privateEvery = 0;
    std::vector<Homeland> countries;
    std::vector<std::string> givenNames, adjectives, creatures, titles, places;  // parts of which names are made
    std::vector<std::string> mottos;                                             // descriptions of clans
    FIELDS(PopulationNumbers, seed, players, playersPerClan, shareInClans, leagueWeights, highestMedals, shareOfDaysOff,
           leagueMargin, medalsPerChance, shareInEvenings, eveningHours, hoursOnline, matchesADay, cardsPower,
           moreMatchesAtTheTop, fewestMembers, beginnersMedals, fullEvery, privateEvery, countries, givenNames,
           adjectives, creatures, titles, places, mottos)
};

// The players whose daily hours end at the same hour, by that hour.
struct Leavers {
    std::vector<std::string> players;
    FIELDS(Leavers, players)
};

// Gives him a deck of his highest league, with suitable levels.
void Equip(World& world, Player& player, Chance chance);

// Adds the likely counts of that many matches with the deck to his statistics.
void CountCardsPlayed(Statistics& statistics, std::span<const PublicCard> deck, int matches, Chance& chance);

// Founds the first clans, each of players with similar medals. `players` are sorted by league.
void FoundClans(World& world, std::vector<Player*> players, Chance chance);

}  // namespace Korrund
