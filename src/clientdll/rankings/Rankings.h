#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Contract/LeaderboardData.h"
#include "Tovrenn.Contract/RankingRules.h"
#include "clientdll/rankings/Scores.h"

// What seasons, tournaments and events share: the order, the rows, the final rankings and their prizes.

namespace Korrund {

struct Clan;
struct Player;

constexpr std::size_t RankingLength = 100;

// The best hundred of that country, or of all; equal ones by name. A row's `points` is the score.
std::vector<LeaderboardData> RankingOf(World& world, std::vector<Score> scores, const std::string& country = {});
// The same of clans, whose `medals` are the scores of their members together.
std::vector<ClanProfilData> ClanRankingOf(World& world, const std::vector<Score>& scores, const std::string& country);
std::vector<ClanProfilData> ClansByMedals(World& world, const std::string& country = {});

// The key names what it ranks, and its number.
void StoreFinalRanking(World& world, const std::string& key, std::vector<LeaderboardData> rows);
void ForgetUnlessOfPerson(World& world, const std::string& key);  // whose mail may lead to it at any time
std::vector<LeaderboardData> StoredRanking(World& world, const std::string& key);  // empty when there is none

// Nothing for an empty prize.
void MailPrize(World& world, const std::string& dbid, const std::string& type, const std::string& bodyJson,
               EntityId source, const RankPrize& prize);

// A player as lists show him, and his clan. `profiles` keeps those that were made already: each is a walk over the
// clan's members.
LeaderboardData RowOf(World& world, const Player& player, std::int32_t points = 0);
void AddClanToRow(World& world, LeaderboardData& row, std::map<const Clan*, ClanProfilData>& profiles);

}  // namespace Korrund
