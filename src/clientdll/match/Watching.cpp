#include "clientdll/match/Watching.h"

#include <algorithm>
#include <functional>

#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/World.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/MatchSearch.h"
#include "clientdll/match/Matches.h"
#include "clientdll/match/PhoneMatch.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Opponents.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Presence.h"

namespace Korrund {
namespace {

constexpr double LookAgainSeconds = 1;
constexpr int LongestLook = 30;  // number of attempts to find a match of a player who is online but isn't playing
// limits for matches without an upper limit: OpenRange is added to the lower one
constexpr int MostWatchedMedals = 100'000, OpenRange = 300;
constexpr std::uint32_t OneDuelIn = 5;
// a simulated match has been running for that many seconds when it is first watched
constexpr std::uint32_t LeastUnderWay = 20, MostUnderWay = 60;
// owner ids of simulated spectators: beyond those of players and bots
constexpr std::uint64_t FirstSimulatedWatcher = 0xc0000000;

// Matches that aren't settled. Some may have ended: only computing them shows that.
std::vector<MatchRecord> OpenMatches(World& world) {
    std::vector<MatchRecord> open;
    for (const std::string& id : world.All<MatchRecord>().Keys())
        if (const MatchRecord& match = *world.All<MatchRecord>().Peek(id); !match.IsSettled()) open.push_back(match);
    return open;
}

// Watches the first running match with a suitable contestant.
bool WatchAny(Connection& connection, const std::function<bool(const MatchRecord&, const Contestant&)>& fits) {
    return std::ranges::any_of(OpenMatches(connection.Servers()), [&](const MatchRecord& match) {
        return std::ranges::any_of(match.contestants, [&](const Contestant& one) { return fits(match, one); }) &&
               WatchMatch(connection, match);
    });
}

// A match between free simulated players: `first`, if it is given, and others with about that many medals.
MatchPlan PlanAmongInhabitants(World& world, EMatchType type, int medals, std::vector<std::string> first) {
    std::vector<std::string> taken = first;
    for (const MatchRecord& match : OpenMatches(world))
        for (const Contestant& contestant : match.contestants) taken.push_back(contestant.dbid);
    const auto missing = static_cast<int>(2 * TeamSize(type) - first.size());
    std::ranges::move(ChooseInhabitants(world, medals, missing, taken), std::back_inserter(first));
    MatchPlan plan{{type}, {}};
    for (std::size_t seat = 0; seat < first.size(); seat++)
        plan.teams[TeamOf(seat)].push_back(MakeContestant(world, *world.players.Peek(first[seat])));
    return plan;
}

bool WatchRandom(Connection& connection, const RequestSpectateBody& wish) {
    const int from = std::clamp(wish.minmedals.value_or(0), 0, MostWatchedMedals);
    const bool hasEnd = wish.maxmedals > from;
    const int to = hasEnd ? std::min(*wish.maxmedals, MostWatchedMedals + 1) : from + OpenRange;
    const auto fits = [&](const MatchRecord& match, const Contestant& one) {
        const bool isAgainstBots = match.instance.optInKi || match.Type() == EMatchType::Training;
        const auto medals = static_cast<int>(one.data.medals);
        return one.IsPerson() && medals >= from && (!hasEnd || medals < to) && !(isAgainstBots && wish.pvponly == true);
    };
    if (WatchAny(connection, fits)) return true;

    World& world = connection.Servers();
    const EMatchType type = world.Random(OneDuelIn) == 0 ? EMatchType::ClanDuel2vs2 : EMatchType::Ranking;
    const int medals = from + static_cast<int>(world.Random(static_cast<std::uint32_t>(to - from)));
    MatchPlan plan = PlanAmongInhabitants(world, type, medals, {});
    const double underWay = LeastUnderWay + world.Random(MostUnderWay - LeastUnderWay);
    const MatchRecord* match = nullptr;
    world.At(world.Now().AddSeconds(-underWay), [&] { match = &StartMatch(world, std::move(plan)); });
    return WatchMatch(connection, *match);
}

// The players whom the request names; empty for an unknown id.
std::vector<std::string> PlayersMeant(World& world, const RequestSpectateBody& wish) {
    const std::string id = wish.id.value_or("");
    std::vector<std::string> meant;
    if (wish.type == "Player" && world.players.Has(id)) meant.push_back(id);
    if (const std::optional<ClanData> clan = wish.type == "Clan" ? LookUpClan(world, id) : std::nullopt)
        for (const ClanMemberData& member : clan->members) meant.push_back(member.id);
    return meant;
}

bool WatchOneOf(Connection& connection, std::vector<std::string> players) {
    if (WatchAny(connection,
                 [&](const MatchRecord&, const Contestant& one) { return std::ranges::count(players, one.dbid) > 0; }))
        return true;
    World& world = connection.Servers();
    std::erase_if(players, [&](const std::string& dbid) {
        return !FindInhabitant(world, dbid) || !PresenceOf(world, dbid).isOnline;
    });
    if (players.empty()) return false;
    const std::string& dbid = players[world.Random(static_cast<std::uint32_t>(players.size()))];
    KeepOnline(world, dbid, SharedMatch::Longest);
    const int medals = world.players.Peek(dbid)->document.medals;
    return WatchMatch(connection, StartMatch(world, PlanAmongInhabitants(world, EMatchType::Ranking, medals, {dbid})));
}

void LookUntilFound(Connection& connection, const RequestSpectateBody& wish, int left = LongestLook) {
    World& world = connection.Servers();
    const std::vector<std::string> meant = PlayersMeant(world, wish);
    if (wish.type == "Random" ? WatchRandom(connection, wish) : WatchOneOf(connection, meant)) return;
    const bool mayPlay = std::ranges::any_of(meant, [&](const auto& dbid) { return PresenceOf(world, dbid).isOnline; });
    if (wish.type == "Random" || (mayPlay && left > 0))
        return connection.After(LookAgainSeconds, [=, &connection] { LookUntilFound(connection, wish, left - 1); });
    connection.PushRefusal(Requests::RequestSpectate.name, "NotPlaying");
    connection.EnterState("lobby");
}

MatchWatcher AsWatcher(World& world, const Player& player) {
    MatchWatcher watcher{player.document.dbid, {}};
    watcher.data.name = player.document.name;
    watcher.data.owner = static_cast<std::uint64_t>(player.document.id);
    watcher.data.isViolent = LookUpPlayer(world, watcher.dbid).value().violent;
    return watcher;
}

}  // namespace

void FindMatchToWatch(Connection& connection, const RequestSpectateBody& wish) {
    World& world = connection.Servers();
    Require(IsFreeForMatch(connection), "PlayerBusy");
    if (wish.type == "Match") {
        const MatchRecord* match = world.All<MatchRecord>().Peek(std::to_string(wish.instance.value_or(0)));
        Require(match && !match->IsSettled() && WatchMatch(connection, *match), "MatchOver");
    } else {
        Require(wish.type == "Random" || !PlayersMeant(world, wish).empty(), "NotPlaying");
        PrepareMatch(connection, [&connection, wish] { LookUntilFound(connection, wish); });
    }
}

bool WatchMatch(Connection& connection, const MatchRecord& record) {
    World& world = connection.Servers();
    std::shared_ptr<PhoneMatch> match;
    try {
        match = std::make_shared<PhoneMatch>(world.MatchCourses(), record, std::nullopt);
        match->CatchUp(world.MatchTime());
    } catch (const std::exception&) {
        SettleEvenIfAbandoned(world, record.instance.matchId, 0);
        return false;
    }
    if (match->Match().GetOutcome()) {
        SettleMatch(world, match->Match());
        return false;
    }
    std::vector<MatchWatcher>& watchers = world.All<MatchRecord>().Find(std::to_string(match->Id()))->watchers;
    const MatchWatcher me = AsWatcher(world, *connection.Me());
    if (!std::ranges::count(watchers, me.dbid, &MatchWatcher::dbid)) watchers.push_back(me);
    EnterMatch(connection, match);
    return true;
}

void StopWatching(Connection& connection, std::uint64_t matchId) {
    const Player* me = connection.Me();
    if (!me) return;  // a player whose account is gone isn't counted
    connection.Soon([&connection, matchId, dbid = me->document.dbid] {
        if (connection.match && connection.match->Id() == matchId) return;  // he watches it again already
        if (MatchRecord* match = connection.Servers().All<MatchRecord>().Find(std::to_string(matchId)))
            std::erase_if(match->watchers, [&](const MatchWatcher& watcher) { return watcher.dbid == dbid; });
    });
}

void NoteWatchers(Connection& connection) {
    World& world = connection.Servers();
    const MatchRecord* match =
        connection.match ? world.All<MatchRecord>().Peek(std::to_string(connection.match->Id())) : nullptr;
    const Player* me = connection.Me();
    if (!match || !me) return;
    std::vector<MatchSpectatorData> all;
    for (const MatchWatcher& watcher : match->watchers) {
        const bool isMe = watcher.dbid == me->document.dbid;
        if (isMe || PresenceOf(world, watcher.dbid).isOnline) all.emplace_back(watcher.data).isHuman = isMe;
    }
    const auto& names = StaticDataManager::GetSrvSetup()->AiNames;
    for (std::uint32_t i = 0; i < match->simulatedWatchers && !names.empty(); i++) {
        MatchSpectatorData& simulated = all.emplace_back();
        simulated.name = names[(match->seed + i) % names.size()].Name;
        simulated.owner = FirstSimulatedWatcher + i;
    }
    connection.match->SetWatchers(std::move(all));
}

std::uint32_t SimulatedWatchersOf(const MatchRecord& match) {
    constexpr std::uint32_t most = 4;
    const auto leagues = StaticDataManager::Leagues();
    const auto upperHalf = leagues.subspan(leagues.size() / 2);
    return std::ranges::count(upperHalf, match.instance.leagueId) && match.Type() != EMatchType::Training
               ? 1 + match.seed % most
               : 0;
}

}  // namespace Korrund
