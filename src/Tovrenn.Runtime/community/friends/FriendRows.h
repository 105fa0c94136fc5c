#pragma once

#include <vector>

#include "Tovrenn.Contract/LeaderboardData.h"

namespace Korrund {

struct MetaPlayerData;

// The rows of all friends and the player himself. For members of `clan`, which may be null, the clan's data is used.
std::vector<FriendData> FriendRowsOf(std::vector<FriendData> rows, const MetaPlayerData& player, const ClanData* clan);

// Sorts by medals, then by name. Without `byMedals`, friends who are online come first.
void SortFriends(std::vector<FriendData>& rows, bool byMedals);

}  // namespace Korrund
