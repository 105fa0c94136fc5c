#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Contract/LeaderboardData.h"
#include "Tovrenn.Contract/RankingRules.h"
#include "clientdll/rankings/Scores.h"

// Shared by seasons, tournaments and events: sorting, rows, final rankings and their prizes.

namespace Korrund {

struct Clan;
struct Player;

constexpr std::size_t RankingLength = 100;

// The best hundred of that country, or of all, sorted by score, then by name. A row's `points` is the score.
std::vector<LeaderboardData> RankingOf(World& world, std::vector<Score> scores, const std::string& country = {});
// The same for clans, whose `medals` are the sum of their members' scores.
std::vector<ClanProfilData> ClanRankingOf(World& world, const std::vector<Score>& scores, const std::string& country);
std::vector<ClanProfilData> ClansByMedals(World& world, const std::string& country = {});

// Stores a ranking under a key that begins with its subject and number: "Daily 1092".
void StoreFinalRanking(World& world, const std::string& key, std::vector<LeaderboardData> rows);
void ForgetFinalRankings(World& world, const std::string& subject, int last);
std::vector<LeaderboardData> StoredRanking(World& world, const std::string& key);  // empty when there is none

// Sends the prize by mail; does nothing for an empty one. `ranking` is the key of the final ranking.
void MailPrize(World& world, const std::string& dbid, const std::string& type, const std::string& bodyJson,
               EntityId source, const RankPrize& prize, const std::string& ranking);

// The row of a player in lists, with his clan. `profiles` caches clans, because making one visits all of its members.
LeaderboardData RowOf(World& world, const Player& player, std::int32_t points = 0);
void AddClanToRow(World& world, LeaderboardData& row, std::map<const Clan*, ClanProfilData>& profiles);

}  // namespace Korrund
