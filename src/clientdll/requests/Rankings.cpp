// The community service's pages of rankings. Unknown ones are empty lists.

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "base/ReadNumber.h"
#include "base/Text.h"
#include "clientdll/CommunityServer.h"
#include "clientdll/Seasons.h"
#include "clientdll/rankings/SeasonRankings.h"
#include "clientdll/rankings/Tournaments.h"

namespace Korrund {
namespace {

// For questions that name no known ranking: an empty JSON list with status 200, not an error.
const WebAnswer noRows{200, "[]"};

template <class Row>
WebAnswer Listing(const std::vector<Row>& rows) {
    return {200, ToJson(rows)};
}

// Reads a number; 0, which is no valid league, season or round, for anything else.
template <class Number>
Number NumberIn(const WebQuery& query, const std::string& name, Number whenMissing = 0) {
    // The default serves an absent parameter only. Without a season the current one is used, but
    // "season=abc" is read as 0.
    if (!query.contains(name)) return whenMissing;
    return ReadNumber<Number>(ValueIn(query, name)).value_or(0);
}

WebAnswer GetPlayerRanking(World& world, const WebQuery& query) {
    // The league has no default of its own, so leaving it out asks for league 0.
    return Listing(SeasonRanking(world, NumberIn<EntityId>(query, "league"),
                                 NumberIn(query, "season", CurrentSeason(world).number), ValueIn(query, "country")));
}
COMMUNITY_PAGE("/leaderboard/getplayer", GetPlayerRanking)

WebAnswer GetTournamentRanking(World& world, const WebQuery& query) {
    // The type is compared with the names of the two enumerators without regard to case. Without a
    // round number, the running round of the matching type is taken.
    for (const ETournamentType type : {ETournamentType::Daily, ETournamentType::Weekly})
        if (SameIgnoringCase(ValueIn(query, "type"), EnumName(type)))
            return Listing(TournamentRanking(world, type, NumberIn(query, "nr", RunningRound(world, type).nr)));
    // Reached when the type is neither of the two.
    return noRows;
}
COMMUNITY_PAGE("/leaderboard/getplayertournament", GetTournamentRanking)

WebAnswer GetEventRanking(World& world, const WebQuery& query) {
    std::vector<LeaderboardData> rows =
        RankingOf(world, ScoresOn(world, EventBoard(ValueIn(query, "id"))), ValueIn(query, "country"));
    // Done after the ranking, so it changes what is shown and not the order: a row with 40 points
    // shows 40 as its medals, whatever the player's real medals are.
    for (LeaderboardData& row : rows) row.medals = row.points;
    return Listing(rows);
}
COMMUNITY_PAGE("/leaderboard/getplayerevent", GetEventRanking)

// Clans have members of many leagues, so each league has the same ranking of clans.
WebAnswer GetClanRanking(World& world, const WebQuery& query) {
    // The league is just checked for existence; it has no part in the ranking below.
    if (!StaticDataManager::GetEntityComponent<GMatchLeague>(NumberIn<EntityId>(query, "league"))) return noRows;
    return Listing(ClansByMedals(world, ValueIn(query, "country")));
}
COMMUNITY_PAGE("/leaderboard/getclan", GetClanRanking)

WebAnswer GetClanEventRanking(World& world, const WebQuery& query) {
    // Uses the same event board as GetEventRanking, but ranks clans and leaves the rows as they
    // come.
    return Listing(ClanRankingOf(world, ScoresOn(world, EventBoard(ValueIn(query, "id"))), ValueIn(query, "country")));
}
COMMUNITY_PAGE("/leaderboard/getclanevent", GetClanEventRanking)

WebAnswer GetHallOfFame(World& world, const WebQuery& query) {
    return Listing(ChampionsOf(world, NumberIn<EntityId>(query, "league")));
}
COMMUNITY_PAGE("/season/gethof", GetHallOfFame)

WebAnswer GetClanHallOfFame(World& world, const WebQuery&) {
    // Reads nothing from the query, so the list is the same for every league.
    return Listing(ChampionClans(world));
}
COMMUNITY_PAGE("/season/getclanhof", GetClanHallOfFame)

}  // namespace
}  // namespace Korrund
