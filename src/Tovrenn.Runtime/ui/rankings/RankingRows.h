#pragma once

#include <vector>

#include "Tovrenn.Contract/LeaderboardData.h"

// What is done with a downloaded ranking before it is shown.

namespace Korrund {

class ISession;

// The player's own row gets what he is now, his medals too, and the rows of his clan get its live members.
void MergeOwnPlayer(std::vector<LeaderboardData>& rows, ISession& session, bool addPlayerIfMissing);
// Marks the row as his, if it is, and gives it his name and looks of today. Its numbers stay.
void MarkOwnPlayer(LeaderboardData& row, ISession& session);

void SortRanking(std::vector<LeaderboardData>& rows);  // by `medals`, equal ones by the name that is shown

// For fake presenters: rows in their order, of which that at `ownIndex` is the player's.
std::vector<LeaderboardData> SampleRanking(int count, int ownIndex);
std::vector<ClanProfilData> SampleClanRanking(int count, int ownIndex);

}  // namespace Korrund
