/*
 * Turns scores into sorted leaderboards of players and clans, and keeps finished ones under text
 * keys. RankingOf and the two clan functions compute a ranking afresh from the current players and
 * clans. StoreFinalRanking freezes such a ranking, StoredRanking builds its rows again, and
 * ForgetFinalRankings deletes old ones. The same key goes into the prize mails of MailPrize and is
 * handed to LeaveOnlyRewards when the ranking is deleted, so it ties mails and rankings together.
 */
#include "clientdll/rankings/Rankings.h"

#include <algorithm>
#include <limits>
#include <map>

#include "Tovrenn.Contract/RankingRules.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/clans/Members.h"
#include "clientdll/economy/Mailbox.h"
#include "clientdll/population/Clan.h"
#include "clientdll/population/LookUp.h"

namespace Korrund {

// A stored ranking. Clans would take most of the space, so each is stored once.
struct FinalRanking {
    // Stored with clan and clanmember emptied; StoredRanking fills them in again with the help of
    // the other two fields.
    std::vector<LeaderboardData> rows;
    std::vector<ClanProfilData> clans;
    // Has one entry for each row, in the same order, so the two lists must be changed together.
    std::vector<std::int32_t> clanOfRow;  // an index, or -1
    FIELDS(FinalRanking, rows, clans, clanOfRow)
};
RECORD(FinalRanking)

LeaderboardData RowOf(World& world, const Player& player, std::int32_t points) {
    const PlayerDoc& document = player.document;
    // Without a profile the row takes country and avatars from a default one.
    const ProfilData profile = document.profile.value_or(ProfilData());
    LeaderboardData row;
    row.violent = player.violent;
    row.id = document.dbid;
    row.name = document.name;
    row.country = profile.country;
    row.avatar = profile.avatar;
    row.web3avatar = profile.web3avatar;
    row.medals = document.medals;
    row.points = points;
    row.level = document.level;
    // A pass counts up to and including the moment of its end, which is also that of rankings.
    row.premium = std::ranges::any_of(document.warpass, [&](const WarPassData& pass) {
        return pass.bought.epoch_time > 0 && Time::FromSeconds(pass.end.epoch_time) >= world.Now();
    });
    return row;
}

// Leaves the row untouched when the player has no clan. The cache is keyed by the clan's address,
// so it should live no longer than one pass over the rows, as in RankingOf. The row's id must
// belong to an existing player.
void AddClanToRow(World& world, LeaderboardData& row, std::map<const Clan*, ClanProfilData>& profiles) {
    const Belonging belonging = BelongingOf(world, row.id);
    if (!belonging.IsValid()) return;
    if (!profiles.contains(belonging.clan)) profiles[belonging.clan] = ProfileOf(world, *belonging.clan);
    row.clan = profiles[belonging.clan];
    row.clanmember = MemberDataOf(world, *world.players.Peek(row.id), *belonging.membership);
}

namespace {

// Sorts by the member that `score` points to, highest first. Equal scores are ordered by
// RanksBefore, from name and id.
template <class Row>
void KeepBest(std::vector<Row>& rows, std::int32_t Row::*score) {
    std::ranges::sort(rows, [&](const Row& a, const Row& b) {
        if (a.*score != b.*score) return a.*score > b.*score;
        return RanksBefore(a.Name(), a.id, b.Name(), b.id);
    });
    // Without the minimum, resize would fill a short list up with empty rows.
    rows.resize(std::min(rows.size(), RankingLength));
}

// Makes the profile of each clan and replaces its medals by the result of scoreOf, which then
// serves for filtering and sorting. Clans with a score of 0 or less are left out, and an empty
// country lets all countries through.
template <class ScoreOfClan>
std::vector<ClanProfilData> BestClans(World& world, const std::string& country, const ScoreOfClan& scoreOf) {
    std::vector<ClanProfilData> clans;
    for (const std::string& id : world.All<Clan>().Keys()) {
        ClanProfilData profile = ProfileOf(world, *world.All<Clan>().Peek(id));
        profile.medals = scoreOf(profile);
        if (profile.medals > 0 && (country.empty() || profile.country == country)) clans.push_back(std::move(profile));
    }
    KeepBest(clans, &ClanProfilData::medals);
    return clans;
}

}  // namespace

std::vector<LeaderboardData> RankingOf(World& world, std::vector<Score> scores, const std::string& country) {
    // The descending order lets the loop stop early. With a hundred rows collected and the last
    // one at 40 points, further players with 40 are still added, and the first with 39 ends the
    // loop.
    std::ranges::sort(scores, std::ranges::greater(), &Score::points);
    std::vector<LeaderboardData> rows;
    for (const Score& score : scores) {
        // Players with the same points as the hundredth may be ranked before him by name.
        if (rows.size() >= RankingLength && score.points < rows.back().points) break;
        const Player* player = world.players.Peek(score.player);
        if (!player) continue;  // the account has been deleted
        LeaderboardData row = RowOf(world, *player, score.points);
        if (country.empty() || row.country == country) rows.push_back(std::move(row));
    }
    KeepBest(rows, &LeaderboardData::points);
    // Clans are added only after the cut, so for at most a hundred rows, which share one cache.
    std::map<const Clan*, ClanProfilData> profiles;
    for (LeaderboardData& row : rows) AddClanToRow(world, row, profiles);
    return rows;
}

std::vector<ClanProfilData> ClanRankingOf(World& world, const std::vector<Score>& scores, const std::string& country) {
    // Summed in 64 bits, because the 32-bit scores of many members may exceed an int.
    std::map<std::string, std::int64_t> sums;
    for (const Score& score : scores)
        if (const Belonging belonging = BelongingOf(world, score.player); belonging.IsValid())
            sums[belonging.clan->profile.id] += score.points;
    return BestClans(world, country, [&](const ClanProfilData& clan) {
        // Caps the sum to fit into medals: 3,000,000,000 becomes 2,147,483,647. A clan without
        // scores gets 0 from the map and is then dropped by BestClans.
        return static_cast<std::int32_t>(std::min<std::int64_t>(sums[clan.id], std::numeric_limits<int>::max()));
    });
}

std::vector<ClanProfilData> ClansByMedals(World& world, const std::string& country) {
    return BestClans(world, country, [](const ClanProfilData& clan) { return clan.medals; });
}

void StoreFinalRanking(World& world, const std::string& key, std::vector<LeaderboardData> rows) {
    FinalRanking stored;
    for (LeaderboardData& row : rows) {
        // Rows with the clans A, none, B and A give the indexes 0, -1, 1 and 0, and two stored
        // clans.
        auto clan = row.clan ? std::ranges::find(stored.clans, row.clan->id, &ClanProfilData::id) : stored.clans.end();
        // Inserting may move the vector's memory, so the iterator is taken from the result of
        // insert.
        if (row.clan && clan == stored.clans.end()) clan = stored.clans.insert(clan, *row.clan);
        stored.clanOfRow.push_back(row.clan ? static_cast<std::int32_t>(clan - stored.clans.begin()) : -1);
        row.clan.reset();
        row.clanmember.reset();
    }
    stored.rows = std::move(rows);
    world.All<FinalRanking>().Add(key) = std::move(stored);
}

void ForgetFinalRankings(World& world, const std::string& subject, int last) {
    Table<FinalRanking>& rankings = world.All<FinalRanking>();
    // The number is read right after the subject. std::stoi skips the space before it and stops at
    // the next one, so "season 5 12" gives 5. Keys that begin with the subject must therefore go
    // on with a number.
    for (const std::string& key : rankings.Keys())
        if (key.starts_with(subject + " ") && std::stoi(key.substr(subject.size())) <= last) {
            // Needs the rows, so it has to come before Remove.
            for (const LeaderboardData& row : rankings.Peek(key)->rows) LeaveOnlyRewards(world, row.id, key);
            rankings.Remove(key);
        }
}

std::vector<LeaderboardData> StoredRanking(World& world, const std::string& key) {
    const FinalRanking* stored = world.All<FinalRanking>().Peek(key);
    if (!stored) return {};
    // A copy, so that the stored rows stay without clans.
    std::vector<LeaderboardData> rows = stored->rows;
    for (std::size_t i = 0; i < rows.size(); i++) {
        if (stored->clanOfRow.at(i) < 0) continue;
        rows[i].clan = stored->clans.at(stored->clanOfRow[i]);
        // The real membership wasn't stored, so only its id and state are set here.
        ClanMemberData& member = rows[i].clanmember.emplace();
        member.id = rows[i].id;
        member.state = EnumName(EClanMemberState::Valid);
    }
    return rows;
}

void MailPrize(World& world, const std::string& dbid, const std::string& type, const std::string& bodyJson,
               EntityId source, const RankPrize& prize, const std::string& ranking) {
    using Data = StaticDataManager;
    // The body is pasted in as it is and must already be valid JSON. Type SeasonReward with the
    // body {} gives {"type":"SeasonReward","body":{}}.
    StoredMail mail{{R"({"type":")" + type + R"(","body":)" + bodyJson + "}"}, {}, source, ranking};
    for (const auto& [item, amount] : {std::pair(Data::GoldId, prize.gold), std::pair(Data::GemsId, prize.gems),
                                       std::pair(Data::HTokenId, prize.quilloncoins)})
        if (amount > 0) mail.rewards.push_back({item, static_cast<std::uint32_t>(amount)});
    // Skipping amounts of 0 or less above also keeps negative ones from turning into huge unsigned
    // numbers.
    if (!mail.rewards.empty()) SendMail(world, *world.players.Peek(dbid), std::move(mail));
}

}  // namespace Korrund
