#pragma once

#include <vector>

#include "Tovrenn.Contract/LeaderboardData.h"

// Prepares a downloaded ranking for display.

namespace Korrund {

class ISession;

// Replaces the player's own row by his current data, including his medals, and updates the members in the rows of his
// clan.
void MergeOwnPlayer(std::vector<LeaderboardData>& rows, ISession& session, bool addPlayerIfMissing);
// Marks the row if it is the player's own, and updates its name and pictures. Its numbers stay the same.
void MarkOwnPlayer(LeaderboardData& row, ISession& session);

void SortRanking(std::vector<LeaderboardData>& rows);  // by `medals`, then by the displayed name

// Example rows for fake presenters, already sorted. The row at `ownIndex` is the player's own.
std::vector<LeaderboardData> SampleRanking(int count, int ownIndex);
std::vector<ClanProfilData> SampleClanRanking(int count, int ownIndex);

}  // namespace Korrund
