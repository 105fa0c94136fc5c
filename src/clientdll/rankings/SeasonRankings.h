#pragma once

#include "clientdll/Chance.h"
#include "clientdll/rankings/Rankings.h"

// A season ranks each of its leagues by medals. When it ends, the rankings are stored, champions named and prizes
// mailed; inhabitants start again at once, a person when he has claimed his season.

namespace Korrund {

// Empty for an unknown league, and for a season of which nothing is stored.
std::vector<LeaderboardData> SeasonRanking(World& world, EntityId league, int season, const std::string& country);
std::vector<HallOfFameEntry> ChampionsOf(World& world, EntityId league);
std::vector<ClanHallOfFameEntry> ChampionClans(World& world);

void InventPastSeasons(World& world, Chance chance);  // for a new world

}  // namespace Korrund
