#pragma once

#include "clientdll/rankings/Rankings.h"

// A daily and a weekly tournament are always running. Each round counts one action. At its end, its ranking is stored
// and prizes are mailed.

namespace Korrund {

TournamentData RunningRound(World& world, ETournamentType type);  // the running round, without points of a player
// Empty for a round without a stored ranking.
std::vector<LeaderboardData> TournamentRanking(World& world, ETournamentType type, int number);

void SetTournamentPoints(World& world, const Player& player, ETournamentType type, std::int64_t points);
void InventTournamentPoints(World& world);  // for a new world: gives its simulated players points in the running rounds

}  // namespace Korrund
