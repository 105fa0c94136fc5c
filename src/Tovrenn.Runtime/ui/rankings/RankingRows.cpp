/*
 * Brings downloaded ranking rows up to date with the session's data, sorts them, and makes sample
 * rows. MergeOwnPlayer can break the order, since it changes the player's medals and may append
 * his row at the end, so SortRanking belongs after it. The clan data is merged last and therefore
 * reaches an appended row too.
 */
#include "Tovrenn.Runtime/ui/rankings/RankingRows.h"

#include <algorithm>

#include "Tovrenn.Contract/RankingRules.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/clans/SampleClan.h"

namespace Korrund {

void MarkOwnPlayer(LeaderboardData& row, ISession& session) {
    const MetaPlayerData* player = session.playerManager()->GetPlayerData();
    // An empty id counts as unknown; otherwise it would match a row whose id is empty as well.
    if (!player || player->playerId.empty() || row.id != player->playerId) return;
    row.isPlayer = true;
    row.name = player->name;
    row.avatar = player->avatar;
    row.web3avatar = player->web3avatar;
    row.country = player->country;
}

void MergeOwnPlayer(std::vector<LeaderboardData>& rows, ISession& session, bool addPlayerIfMissing) {
    if (const MetaPlayerData* live = session.playerManager()->GetPlayerData(); live && !live->playerId.empty()) {
        const MetaPlayerData player = *live;
        auto own = std::ranges::find(rows, player.playerId, &LeaderboardData::id);
        if (own == rows.end() && addPlayerIfMissing) {
            // Emplacing may move the whole vector, so `own` has to take the returned iterator. The
            // id is set at once, because MarkOwnPlayer recognises the row by it.
            own = rows.emplace(own);
            own->id = player.playerId;
        }
        if (own != rows.end()) {
            MarkOwnPlayer(*own, session);
            // MarkOwnPlayer leaves the numbers alone, so they are set here.
            own->medals = static_cast<std::int32_t>(player.medals);
            own->level = static_cast<std::int32_t>(player.level);
        }
    }
    const IClanManager& clans = *session.clanManager();
    const ClanStatusData* link = clans.GetClan();
    // Without a loaded clan the rows keep the clan data they came with, as do the rows of players
    // who aren't members.
    if (!link || link->id.empty() || !link->data) return;
    for (LeaderboardData& row : rows)
        if (const ClanMemberData* member = clans.GetMemberProfil(row.id)) {
            row.clanmember = *member;
            row.clan = link->data->clan;
        }
}

void SortRanking(std::vector<LeaderboardData>& rows) {
    // This sort isn't stable, so rows with equal medals are ordered by name and id instead of by
    // their earlier position.
    std::ranges::sort(rows, [](const LeaderboardData& a, const LeaderboardData& b) {
        return a.medals != b.medals ? a.medals > b.medals : RanksBefore(a.Name(), a.id, b.Name(), b.id);
    });
}

std::vector<LeaderboardData> SampleRanking(int count, int ownIndex) {
    constexpr const char* names[] = {"Hollow", "Marigold", "Old Tom", "Petra", "Jorunn", "Kasimir", "Wren", "Isolde"};
    std::vector<LeaderboardData> rows(static_cast<std::size_t>(count));
    for (int i = 0; LeaderboardData & row : rows) {
        row.id = std::to_string(i);
        row.isPlayer = i == ownIndex;
        row.name = row.isPlayer ? "Mira" : names[i % 8];
        row.avatar = "0" + std::to_string(i % 8);
        row.country = "XS";
        // Falls by 39 per row, which keeps the rows sorted without SortRanking: row 10 has 9418 -
        // 390 = 9028.
        row.medals = 9418 - 39 * i;
        row.level = 11 - i / 20;
        row.premium = i % 4 == 1;
        // `i` goes up here, so the lines below see the next index. Row 5 is skipped and has no
        // clan; row 2 continues with 3, and so gets "Fen Lanterns" and is online.
        if (i++ % 6 == 5) continue;
        row.clan = SampleClan(i % 2 ? "Fen Lanterns" : "The Deep End");
        ClanMemberData& member = row.clanmember.emplace();
        member.id = row.id, member.state = "Valid", member.online = i % 3 == 0;
    }
    return rows;
}

std::vector<ClanProfilData> SampleClanRanking(int count, int ownIndex) {
    constexpr const char* names[] = {"The Deep End", "Night Herons", "Stilt Village"};
    std::vector<ClanProfilData> clans;
    for (int i = 0; i < count; i++) {
        ClanProfilData& clan = clans.emplace_back(i == ownIndex ? SampleClan() : SampleClan(names[i % 3]));
        // The sample clans repeat after three names, so the index gives each row an id of its own.
        clan.id = std::to_string(i);
        clan.isPlayerClan = i == ownIndex;
        clan.medals = 128'400 - 1700 * i;
    }
    return clans;
}

}  // namespace Korrund
