/*
 * Builds the rows of the friends list from the friends, the player and his clan, and puts them in
 * order.
 */
#include "Tovrenn.Runtime/community/friends/FriendRows.h"

#include <algorithm>
#include <functional>

#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/NameOrder.h"

namespace Korrund {

std::vector<FriendData> FriendRowsOf(std::vector<FriendData> rows, const MetaPlayerData& player, const ClanData* clan) {
    std::erase_if(rows, std::not_fn(&FriendData::IsValid));
    // Added after the invalid rows are removed, so the result has at least this row. The reference
    // holds because no row is added later.
    FriendData& own = rows.emplace_back();
    own.id = player.playerId, own.name = player.name, own.country = player.country;
    own.avatar = player.avatar, own.web3avatar = player.web3avatar;
    own.level = static_cast<std::int32_t>(player.level), own.medals = static_cast<std::int32_t>(player.medals);
    own.online = own.isPlayer = true;
    for (FriendData& row : rows)
        if (const ClanMemberData* member = clan ? clan->GetMemberData(row.id) : nullptr)
            row.clanmember = *member, row.clan = clan->clan;
    return rows;
}

void SortFriends(std::vector<FriendData>& rows, bool byMedals) {
    std::ranges::sort(rows, [byMedals](const FriendData& a, const FriendData& b) {
        if (!byMedals && a.online != b.online) return a.online;
        // Equal medals fall back to name and id, which keeps players with the same name apart.
        return a.medals != b.medals ? a.medals > b.medals : IsListedBefore(a.Name(), a.id, b.Name(), b.id);
    });
}

}  // namespace Korrund
