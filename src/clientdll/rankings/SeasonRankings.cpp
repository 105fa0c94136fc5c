/*
 * Runs the seasons of the leagues, from counting ranked matches to prizes and halls of fame. While
 * a season runs, its ranking is computed from current medals. TurnSeason stores the final rankings
 * when a season has ended, mails prizes and closes the players' records. An inhabitant is reset
 * there, while another player's record stays frozen until ConsumeSeason pays it out. WaitsForClaim
 * decides whether a record is frozen, and code that updates records has to respect it.
 */
#include "clientdll/rankings/SeasonRankings.h"

#include <algorithm>
#include <limits>

#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/Request.h"
#include "clientdll/Seasons.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/match/MatchRecord.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Statistics.h"

namespace Korrund {

struct HallOfFame {  // Past champions, by the league's id.
    std::vector<HallOfFameEntry> champions;
    FIELDS(HallOfFame, champions)
};
struct ClanHallOfFame {  // Past champions among clans, in a single record.
    std::vector<ClanHallOfFameEntry> champions;
    FIELDS(ClanHallOfFame, champions)
};
RECORD(HallOfFame)
RECORD(ClanHallOfFame)

namespace {

using Data = StaticDataManager;

// FinalSubject begins each key made by FinalKey, and TurnSeason finds old rankings by it.
constexpr auto FinalSubject = "season", TheClanHall = "all";
constexpr int InventedSeasons = 6;
constexpr std::size_t Favourites = 8;  // champions of past seasons are chosen among today's best

const GMatchSeasonLeague* SeasonLeague(EntityId id) {
    return Data::GetEntityComponent<GMatchSeasonLeague>(id);
}

// The season stands before the league because ForgetFinalRankings reads the number that follows
// the subject. Season 12 of league 7 gives "season 12 7".
std::string FinalKey(EntityId league, int season) {
    return FinalSubject + (" " + std::to_string(season)) + " " + std::to_string(league);
}

// True for a record of an earlier season. A season number of 0 or less counts as no record.
bool WaitsForClaim(const PlayerDoc& player, int runningSeason) {
    return player.seasons && player.seasons->season > 0 && player.seasons->season < runningSeason;
}

// Updates his season record with his medals and league, unless it belongs to a season that he has still to claim.
void FollowSeason(PlayerDoc& player, int season) {
    if (WaitsForClaim(player, season)) return;
    // The record is rebuilt as a whole, so the count of matches has to be carried over. In a
    // league without a season component a default record takes its place and the count is dropped.
    const int matches = player.seasons ? player.seasons->matches : 0;
    player.seasons =
        SeasonLeague(player.leagueid) ? SeasonData{player.medals, player.leagueid, season, matches} : SeasonData();
}

Time KeepSeasonRecord(World& world, Player& player) {
    FollowSeason(player.document, CurrentSeason(world).number);
    return Never;
}
CATCH_UP(KeepSeasonRecord)

void CountSeasonMatch(World& world, const MatchRecord& match, const MatchResultData&) {
    if (!IsRanked(match.Type())) return;
    const int season = CurrentSeason(world).number;
    for (const Contestant& contestant : match.contestants)
        if (Player* player = world.players.Find(contestant.dbid)) {
            // Brings the record up to the running season first, and leaves seasons set in every
            // case. A record that waits for its claim keeps its older number, so the comparison
            // below fails and the match isn't counted.
            FollowSeason(player->document, season);
            if (player->document.seasons->season == season) player->document.seasons->matches++;
        }
}
ON_MATCH_SETTLED(CountSeasonMatch)

std::vector<std::string> PlayersIn(World& world, EntityId league) {
    // Finds the league's rung and visits players from its Regress upwards. The break relies on
    // KeysFrom giving them in rising order of medals: if the next rung's Progress is 1500, the
    // first player with 1500 or more ends the visit. The last rung has no such limit. Medals alone
    // don't decide, so leagueid is compared as well. A league that isn't on the ladder gives an
    // empty list.
    const auto& ladder = Data::GetSrvSetup()->Leagues;
    const auto rung = std::ranges::find(ladder, league, &LeagueObj::League);
    std::vector<std::string> players;
    if (rung == ladder.end()) return players;
    for (std::string& dbid : world.players.KeysFrom(rung->Regress, std::numeric_limits<int>::max())) {
        const PlayerDoc& player = world.players.Peek(dbid)->document;
        if (rung + 1 != ladder.end() && player.medals >= rung[1].Progress) break;
        if (player.leagueid == league) players.push_back(std::move(dbid));
    }
    return players;
}

// A real player is ranked from his first match of the season on.
std::vector<LeaderboardData> RunningRanking(World& world, EntityId league, int season, const std::string& country) {
    std::vector<Score> medals;
    for (const std::string& dbid : PlayersIn(world, league)) {
        const PlayerDoc& player = world.players.Peek(dbid)->document;
        // A record of an older season doesn't count, so a player who hasn't claimed it isn't
        // listed. Inhabitants are listed even without a match.
        const bool hasPlayed = player.seasons && player.seasons->season == season && player.seasons->matches > 0;
        if (hasPlayed || FindInhabitant(world, dbid)) medals.push_back({dbid, player.medals});
    }
    std::vector<LeaderboardData> rows = RankingOf(world, std::move(medals), country);
    // The medals were passed as points only to sort by them. The rows hold them in medals already.
    for (LeaderboardData& row : rows) row.points = 0;
    return rows;
}

void NameChampion(World& world, EntityId league, const LeaderboardData& row, int season) {
    world.All<HallOfFame>().Add(std::to_string(league)).champions.push_back({row, season});
}

void NameChampionClan(World& world, const ClanProfilData& clan, Time time) {
    std::vector<ClanHallOfFameEntry>& champions = world.All<ClanHallOfFame>().Add(TheClanHall).champions;
    // The third value numbers the champions from 1 in the order of naming. It is worked out before
    // the entry is added, so after four champions the next gets 5.
    champions.push_back({clan, clan.medals, static_cast<std::int32_t>(champions.size()) + 1, {time.Seconds()}});
}

// Computes the ranking from current medals and records, so it must run before CloseRecord changes
// them.
void HonourTheBest(World& world, EntityId league, int season) {
    const std::vector<LeaderboardData> rows = RunningRanking(world, league, season, {});
    // Stores a copy, because the champion, with his clan, and the mails still need the rows.
    StoreFinalRanking(world, FinalKey(league, season), rows);
    if (!rows.empty()) NameChampion(world, league, rows.front(), season);
    // Ranks count from 0, in the mail's body as well as for PrizeOf.
    for (int rank = 0; rank < std::ssize(rows); rank++)
        MailPrize(world, rows[rank].id, "SeasonReward", ToJson(SeasonRewardMail{rank, league, season}), league,
                  PrizeOf(*SeasonLeague(league), rank), FinalKey(league, season));
}

// The medals are a parameter because a claim uses those of the frozen record, not the current
// ones.
void StartAgain(Player& player, const GMatchSeasonLeague& league, int medals) {
    player.document.seasons = SeasonData();
    SetMedals(player, league.GetResetForMedals(medals));
}

// The last count is overwritten and the highest only raised, so seasons must be recorded from the
// oldest to the newest.
void RecordSeason(World& world, const std::string& dbid, int medals) {
    Statistics& statistics = world.All<Statistics>().Add(dbid);
    statistics.medal_count_last = medals;
    statistics.medal_count_max = std::max(statistics.medal_count_max, medals);
}

void CloseRecord(World& world, Player& player, int season) {
    PlayerDoc& document = player.document;
    const bool isInhabitant = FindInhabitant(world, document.dbid);
    // His older record stays as it is, and this season leaves no trace in his statistics.
    if (!isInhabitant && WaitsForClaim(document, season)) return;  // he was away during the whole season
    RecordSeason(world, document.dbid, document.medals);
    if (isInhabitant)
        StartAgain(player, *SeasonLeague(document.leagueid), document.medals);
    else
        FollowSeason(document, season);
}

void TurnSeason(World& world) {
    // At the midnight that ends a season, today belongs to the next one, so the season of
    // yesterday is examined. On other days its end differs from the present time and nothing
    // happens.
    const Season ended = SeasonOfDay(world, DayOf(world.Now()) - 1);
    if (ended.end != world.Now()) return;
    if (const auto clans = ClansByMedals(world); !clans.empty()) NameChampionClan(world, clans.front(), ended.end);
    // At the end of season 9 this deletes the rankings up to season 8, so that only those stored
    // below remain.
    ForgetFinalRankings(world, FinalSubject, ended.number - 1);
    for (const EntityId league : Data::GetSeasonLeagues()) HonourTheBest(world, league, ended.number);
    // A loop of its own, after all rankings are made, because CloseRecord resets the medals of
    // inhabitants, from which players and clans are ranked.
    for (const EntityId league : Data::GetSeasonLeagues())
        for (const std::string& dbid : PlayersIn(world, league))
            CloseRecord(world, *world.players.Find(dbid), ended.number);
}
EVERY(DaySeconds, TurnSeason)

Reply<RewardRPCResult> ConsumeSeason(Call& call) {
    Player& me = call.Me();
    Require(WaitsForClaim(me.document, CurrentSeason(call.world).number));
    // A copy, since StartAgain replaces the record in the document.
    const SeasonData record = *me.document.seasons;
    const GMatchSeasonLeague* league = SeasonLeague(record.league);
    Require(league);
    RewardRPCResult answer;
    // The chest depends on the medals at the end of the season. Without one for that number the
    // answer has no items, but the player still starts again.
    if (const EntityId chest = league->GetChestForMedals(record.medals); IsSet(chest))
        answer.items.push_back(Give(call.world, me, chest, 1));
    StartAgain(me, *league, record.medals);
    return answer;
}
REQUEST(ConsumeSeason)

}  // namespace

std::vector<LeaderboardData> SeasonRanking(World& world, EntityId league, int season, const std::string& country) {
    if (season == CurrentSeason(world).number) return RunningRanking(world, league, season, country);
    std::vector<LeaderboardData> rows = StoredRanking(world, FinalKey(league, season));
    // A stored ranking was cut to a hundred rows of all countries, so few may be left here. The
    // running one is filtered before it is cut.
    std::erase_if(rows, [&](const LeaderboardData& row) { return !country.empty() && row.country != country; });
    return rows;
}

std::vector<HallOfFameEntry> ChampionsOf(World& world, EntityId league) {
    const HallOfFame* hall = world.All<HallOfFame>().Peek(std::to_string(league));
    return hall ? hall->champions : std::vector<HallOfFameEntry>();
}

std::vector<ClanHallOfFameEntry> ChampionClans(World& world) {
    const ClanHallOfFame* hall = world.All<ClanHallOfFame>().Peek(TheClanHall);
    return hall ? hall->champions : std::vector<ClanHallOfFameEntry>();
}

void InventPastSeasons(World& world, Chance chance) {
    const Season running = CurrentSeason(world);
    // In season 10 the invented ones are 4 to 9; in season 3 just 1 and 2, as numbers begin at 1.
    const int first = std::max(running.number - InventedSeasons, 1);
    // Draws one of today's best, with about the best score of today.
    const auto drawWinner = [&]<class Row>(const std::vector<Row>& rows) {
        // The rows must not be empty; both loops below check this before they draw.
        Row winner = rows[chance.Below(static_cast<std::uint32_t>(std::min(rows.size(), Favourites)))];
        // Takes off up to about a hundredth: with a best of 5000 medals, the winner has roughly
        // 4950 to 5000.
        winner.medals = rows.front().medals - chance.Between(0, rows.front().medals / 100);
        return winner;
    };
    for (const EntityId league : Data::GetSeasonLeagues()) {
        const std::vector<LeaderboardData> rows = RunningRanking(world, league, running.number, {});
        for (int season = first; season < running.number && !rows.empty(); season++) {
            const LeaderboardData winner = drawWinner(rows);
            NameChampion(world, league, winner, season);
            // Nobody may end a season above its champion. If the winner was given 4960 medals, a
            // player who has 5000 today is recorded with 4960.
            for (const LeaderboardData& row : rows)
                RecordSeason(world, row.id, row.id == winner.id ? winner.medals : std::min(row.medals, winner.medals));
        }
    }
    const std::vector<ClanProfilData> clans = ClansByMedals(world);
    const std::int64_t length = running.end - running.start;
    // Counts back from the end of the running season as if all were equally long. In season 10,
    // season 8 ended two lengths before that.
    for (int season = first; season < running.number && !clans.empty(); season++)
        NameChampionClan(world, drawWinner(clans), {running.end.milliseconds - (running.number - season) * length});
}

}  // namespace Korrund
