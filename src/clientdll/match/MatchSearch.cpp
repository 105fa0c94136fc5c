#include "clientdll/match/MatchSearch.h"

#include <cmath>

#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/MatchNumbers.h"
#include "clientdll/match/Matches.h"
#include "clientdll/population/Presence.h"

namespace Korrund {

// A player who searches for a match, by his dbid.
struct MatchSearch {
    MatchKind kind;
    std::int64_t since = 0;  // milliseconds since 1970
    FIELDS(MatchSearch, kind, since)
};
RECORD(MatchSearch)

struct FixedSearchTime {
    std::optional<double> seconds;
    FIELDS(FixedSearchTime, seconds)
};
RECORD(FixedSearchTime)

namespace {

constexpr double PreparingSeconds = 1;
constexpr double OptInDelay = 3;  // seconds after the league's maxWaitTime at which bots are offered

std::optional<double> FixedSeconds(World& world) {
    const FixedSearchTime* fixed = world.All<FixedSearchTime>().Peek("all");
    return fixed ? fixed->seconds : std::nullopt;
}

double DrawSearchSeconds(Chance chance, const GMatchMakeConfig* config) {
    const MatchNumbers& numbers = ServerNumbers<MatchNumbers>();
    if (config && chance.Happens(numbers.shareOfLongSearches))
        return config->maxWaitTime + OptInDelay + std::lerp(numbers.leastOverrun, numbers.mostOverrun, chance.Share());
    return std::lerp(numbers.shortestSearch, numbers.longestUsualSearch, chance.Share());
}

// A plan with the player, and as many others as fit who search for the same match.
MatchPlan PlanWithSearchers(World& world, const Player& me, const MatchKind& kind) {
    MatchPlan plan{kind, {}};
    plan.teams[0].push_back(MakeContestant(world, me));
    const std::size_t size = TeamSize(kind.type);
    for (const std::string& dbid : world.All<MatchSearch>().Keys()) {
        if (dbid == me.document.dbid || plan.teams[1].size() == size) continue;
        const MatchSearch& search = *world.All<MatchSearch>().Peek(dbid);
        const Player* other = world.players.Peek(dbid);
        if (!other || !PresenceOf(world, dbid).isOnline)
            EndSearch(world, dbid);
        else if (search.kind == kind && IsAtHand(world, dbid))
            plan.teams[plan.teams[0].size() == size].push_back(MakeContestant(world, *other));
    }
    return plan;
}

void FinishSearch(Connection& connection, const MatchKind& kind) {
    if (TakeSeat(connection)) return;  // another phone has started a match with him
    World& world = connection.Servers();
    StartMatch(world, PlanWithSearchers(world, Call(connection).Me(), kind));
}

void BeginSearch(Connection& connection, const MatchKind& kind, Time since) {
    if (TakeSeat(connection)) return;
    World& world = connection.Servers();
    const Player& me = Call(connection).Me();
    EndSearch(world, me.document.dbid);  // a search that was cancelled a moment ago
    MatchPlan plan = PlanWithSearchers(world, me, kind);
    if (plan.teams[1].size() == TeamSize(kind.type)) {
        StartMatch(world, std::move(plan));
        return;
    }
    const std::optional<double> fixed = FixedSeconds(world);
    const GMatchMakeConfig* config = StaticDataManager::GetLeagueMatchMakeConfig(me.document.leagueid, kind.eventId);
    const double seconds = fixed ? *fixed : DrawSearchSeconds(world.Dice(), config);
    world.All<MatchSearch>().Add(me.document.dbid) = {kind, since.milliseconds};
    ReportPresence(world, me.document.dbid, true);
    connection.After(seconds, [&connection, kind] { FinishSearch(connection, kind); });
}

}  // namespace

bool IsFreeForMatch(Connection& connection) {
    return (connection.State() == "lobby" || connection.State() == "matchresult") && !connection.match &&
           connection.Me();
}

bool EnterWait(Connection& connection) {
    if (!IsFreeForMatch(connection)) return false;
    connection.EnterState("requestmatch");
    return true;
}

void WaitWhile(Connection& phone, std::function<bool(World&)> goesOn, RefusedRequest refusal) {
    constexpr double looksEvery = 0.5;  // seconds
    phone.After(looksEvery, [&phone, goesOn = std::move(goesOn), refusal = std::move(refusal)] {
        if (goesOn(phone.Servers())) return WaitWhile(phone, goesOn, refusal);
        if (TakeSeat(phone)) return;
        phone.EnterState("lobby");
        phone.PushRefusal(refusal.request, refusal.result);
    });
}

bool IsSearching(World& world, const std::string& dbid) {
    return world.All<MatchSearch>().Has(dbid) && IsAtHand(world, dbid);
}

bool SearchMatch(Connection& connection, MatchKind kind) {
    if (!EnterWait(connection)) return false;
    connection.After(0,
                     [&connection, kind, since = connection.Servers().Now()] { BeginSearch(connection, kind, since); });
    return true;
}

bool PrepareMatch(Connection& connection, std::function<void()> start) {
    if (!EnterWait(connection)) return false;
    EndSearch(connection.Servers(), connection.Me()->document.dbid);  // a search that was cancelled a moment ago
    connection.After(FixedSeconds(connection.Servers()).value_or(PreparingSeconds), std::move(start));
    return true;
}

void TakeBots(Connection& connection) {
    World& world = connection.Servers();
    const Player& me = Call(connection).Me();
    const MatchSearch* search = world.All<MatchSearch>().Find(me.document.dbid);
    if (!search || connection.State() != "requestmatch") return;
    const MatchKind kind = search->kind;
    const GMatchMakeConfig* config = StaticDataManager::GetLeagueMatchMakeConfig(me.document.leagueid, kind.eventId);
    const double waited = static_cast<double>(world.Now().milliseconds - search->since) / 1000;
    if ((!IsRanked(kind.type) && !IsEvent(kind.type)) || !config || !config->enableAI || config->hiddenAI ||
        waited < config->maxWaitTime + OptInDelay)
        return;
    StartMatch(world, {.kind = kind, .teams = {{{MakeContestant(world, me)}, {}}}, .optInKi = true});
    TakeSeat(connection);
}

void EndSearch(World& world, const std::string& dbid) {
    if (world.All<MatchSearch>().Has(dbid)) world.All<MatchSearch>().Remove(dbid);
    for (const SearchEndListener& listener : Registered<SearchEndListener>::All()) listener.hear(world, dbid);
}

void FixSearchTime(World& world, std::optional<double> seconds) {
    world.All<FixedSearchTime>().Add("all").seconds = seconds;
}

}  // namespace Korrund
