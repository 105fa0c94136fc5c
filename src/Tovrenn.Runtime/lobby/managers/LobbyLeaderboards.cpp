/*
 * Turns each question about a ranking or a hall of fame into a path with a query, which serves
 * both as the request to the community service and as the key in the cache. GetRanking judges a
 * cached answer by its age, GetHall by the player's season. Both let Download fetch what is
 * missing and hand the rows to the caller's callback, immediately if they are cached. The
 * constructor observes the player's season and tournaments, whose changes empty the caches of the
 * rankings.
 */
#include "Tovrenn.Runtime/lobby/managers/LobbyLeaderboards.h"

#include <algorithm>

#include "Engine/Engine.h"
#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Runtime/core/CommunityService.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.StaticData/Enums.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Korrund {
namespace {

constexpr double freshSeconds = 60;

// Any country becomes an empty value, but the parameter itself stays: league 3 gives
// "league=3&country=".
std::string LeagueAndCountry(std::uint64_t league, Country country) {
    const std::string_view name = country == Country::Any ? "" : EnumName(country);
    return "league=" + std::to_string(league) + "&country=" + std::string(name);
}

std::string EventAnywhere(const std::string& eventGuid) {
    return "id=" + EscapeQueryValue(eventGuid) + "&country=";
}

// Without the parameter, the service uses the current number.
std::string UnlessCurrent(const std::string& key, int number) {
    // Only negative numbers count as current: with the key "season", 12 gives "&season=12", 0
    // gives "&season=0" and -1 gives nothing.
    return number < 0 ? "" : "&" + key + "=" + std::to_string(number);
}

// Compares by season first and by id within a season. The view points into the title, so the
// result must not outlive it.
std::pair<int, std::string_view> TitleOrder(const HallOfFameEntry& title) {
    return {title.season, title.id};
}

int TitleOrder(const ClanHallOfFameEntry& title) {
    return title.id;
}

}  // namespace

LobbyLeaderboards::LobbyLeaderboards(const PlayerDoc& document) : document_(document) {
    // A change of either value also reaches the listeners of the season. The tournaments below
    // only empty the caches.
    for (const char* path : {"/game/player/season", "/game/player/seasonEnd"})
        subscriptions_ += JsonDoc::Observe(path, this, &LobbyLeaderboards::OnSeasonChanged);
    subscriptions_ += JsonDoc::Observe("/game/player/tournaments*", this, &LobbyLeaderboards::ForgetRankings);
}

void LobbyLeaderboards::OnSeasonChanged() {
    // Must come before the signal: a listener that asks for a ranking immediately would otherwise
    // get the cached one of the old season.
    ForgetRankings();
    onSeasonChange_();
}

void LobbyLeaderboards::ForgetRankings() {
    // The halls of fame stay, because GetHall compares their season itself. Once a ranking is
    // removed here, a failed request has no old rows to fall back on.
    players_.clear();
    clans_.clear();
}

template <class Row>
void LobbyLeaderboards::Download(const std::string& query,
                                 std::function<void(std::optional<std::vector<Row>>)> received) {
    // The callbacks of GetRanking and GetHall hold references to this object's caches, so the
    // subscription is kept in the object as well.
    subscriptions_ += AskCommunityService(query, [query, received](const std::optional<std::string>& json) {
        std::optional<std::vector<Row>> rows;
        try {
            if (json && !json->empty()) rows = FromJson<std::vector<Row>>(*json);
        } catch (const Error& error) {
            DebugLogger::LogException(Error("The answer to " + query + " can't be read: " + error.what()));
        }
        // Called exactly once per answer, with or without rows. It stands outside the try block,
        // so an exception from the receiver isn't logged as an unreadable answer.
        received(std::move(rows));
    });
}

// If the request fails, the cached ranking is used, even if it is old.
template <class Row>
void LobbyLeaderboards::GetRanking(Cache<Row>& cache, const std::string& query, RowsOrNone<Row> result) {
    const auto kept = cache.find(query);
    // Rows received at game time 100 are used up to and including 160. After that, a new request
    // is sent.
    if (kept != cache.end() && Clock::Time() - kept->second.time <= freshSeconds) return result(kept->second.rows);
    Download<Row>(query, [&cache, query, result](std::optional<std::vector<Row>> rows) {
        if (rows) cache[query] = {std::move(*rows), Clock::Time()};
        // The cache is searched again, because ForgetRankings may have emptied it since the
        // request and made the iterator from above invalid.
        result(cache.contains(query) ? std::optional(cache[query].rows) : std::nullopt);
    });
}

// A hall of fame changes only with the season. The latest title comes first.
template <class Row>
void LobbyLeaderboards::GetHall(Cache<Row>& cache, const std::string& query, Rows<Row> result) {
    // Read before the request. If the season changes from 7 to 8 while the request is running, the
    // rows are stored under 7 and the next call downloads them again.
    const int season = document_.season;
    const auto kept = cache.find(query);
    if (kept != cache.end() && kept->second.season == season) return result(kept->second.rows);
    Download<Row>(query, [&cache, query, season, result](std::optional<std::vector<Row>> rows) {
        // A failure gives an empty list but isn't stored, so the next call tries again. Unlike in
        // GetRanking, older rows aren't used.
        if (!rows) return result({});
        // Sorted before storing, so that cached rows have the same order as new ones. Titles that
        // compare equal stay in the order of the service.
        std::ranges::stable_sort(*rows, std::ranges::greater(), [](const Row& row) { return TitleOrder(row); });
        cache[query] = {.rows = *rows, .season = season};
        result(*rows);
    });
}

void LobbyLeaderboards::GetPlayerLeaderboard(Country country, std::uint64_t leagueId, Players result,
                                             int seasonNumber) {
    // Leagues, tournaments and events share the cache players_. Their paths keep the entries
    // apart.
    const std::string query = LeagueAndCountry(leagueId, country) + UnlessCurrent("season", seasonNumber);
    GetRanking(players_, "/leaderboard/getplayer?" + query, std::move(result));
}

void LobbyLeaderboards::GetTournamentLeaderboard(ETournamentType tournamentType, Players result, int number) {
    const std::string query = "type=" + LowerCase(EnumName(tournamentType)) + UnlessCurrent("nr", number);
    GetRanking(players_, "/leaderboard/getplayertournament?" + query, std::move(result));
}

void LobbyLeaderboards::GetEventPlayerLeaderboard(const std::string& eventGuid, Players result) {
    GetRanking(players_, "/leaderboard/getplayerevent?" + EventAnywhere(eventGuid), std::move(result));
}

void LobbyLeaderboards::GetClanLeaderboard(Country country, std::uint64_t leagueId, Clans result) {
    GetRanking(clans_, "/leaderboard/getclan?" + LeagueAndCountry(leagueId, country), std::move(result));
}

void LobbyLeaderboards::GetEventClanLeaderboard(const std::string& eventGuid, Clans result) {
    GetRanking(clans_, "/leaderboard/getclanevent?" + EventAnywhere(eventGuid), std::move(result));
}

void LobbyLeaderboards::GetHallOfFame(std::uint64_t league, Rows<HallOfFameEntry> result) {
    GetHall(hallOfFame_, "/season/gethof?league=" + std::to_string(league), std::move(result));
}

void LobbyLeaderboards::GetClanHallOfFame(Rows<ClanHallOfFameEntry> result) {
    // GetHall would keep an empty answer for the whole season. Removing it first makes this call
    // ask the service again.
    std::erase_if(clanHallOfFame_, [](const auto& kept) { return kept.second.rows.empty(); });  // not cached
    GetHall(clanHallOfFame_, "/season/getclanhof", std::move(result));
}

std::uint64_t LobbyLeaderboards::GetSeasonEnd() {
    return document_.seasonEnd;
}

Subscription LobbyLeaderboards::ListenSeasonChange(std::function<void()> callback) {
    return onSeasonChange_.Connect(std::move(callback));
}

}  // namespace Korrund
