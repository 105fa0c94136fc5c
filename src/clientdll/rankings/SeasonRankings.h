#pragma once

#include "clientdll/Chance.h"
#include "clientdll/rankings/Rankings.h"

// Each season ranks the players of each league by medals. At its end the rankings are stored, champions named and
// prizes mailed. Simulated players start the next season at once, a real player when he has claimed the old one.

namespace Korrund {

// Empty for an unknown league, and for a season without a stored ranking.
std::vector<LeaderboardData> SeasonRanking(World& world, EntityId league, int season, const std::string& country);
std::vector<HallOfFameEntry> ChampionsOf(World& world, EntityId league);
std::vector<ClanHallOfFameEntry> ChampionClans(World& world);

void InventPastSeasons(World& world, Chance chance);  // for a new world

}  // namespace Korrund
