#pragma once

#include <vector>

#include "Tovrenn.Contract/LeaderboardData.h"

namespace Korrund {

struct MetaPlayerData;

// The friends and the player himself. Those in his clan, which may be null, are as its document has them.
std::vector<FriendData> FriendRowsOf(std::vector<FriendData> rows, const MetaPlayerData& player, const ClanData* clan);

// By medals, then by name; unless `byMedals`, those who are online come first.
void SortFriends(std::vector<FriendData>& rows, bool byMedals);

}  // namespace Korrund
