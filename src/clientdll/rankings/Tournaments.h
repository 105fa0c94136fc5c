#pragma once

#include "clientdll/rankings/Rankings.h"

// A daily and a weekly tournament always run, round after round. Each round counts one action. When it ends, its
// ranking is stored and its prizes are mailed.

namespace Korrund {

TournamentData RunningRound(World& world, ETournamentType type);  // without anybody's points
// Empty for a round of which nothing is stored.
std::vector<LeaderboardData> TournamentRanking(World& world, ETournamentType type, int number);

void SetTournamentPoints(World& world, const Player& player, ETournamentType type, std::int64_t points);
void InventTournamentPoints(World& world);  // for a new world: what its inhabitants have earned in the rounds that run

}  // namespace Korrund
