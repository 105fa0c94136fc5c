#include "clientdll/match/StartMatch.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/EventRules.h"
#include "clientdll/match/MatchSearch.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/match/Watching.h"
#include "clientdll/population/Opponents.h"

namespace Korrund {

RECORD(MatchKind)

namespace {

std::span<const MapObj> MapsFor(const MatchKind& kind, EntityId leagueId) {
    if (const auto* event = StaticDataManager::GetEntityComponent<GEvent>(kind.eventId)) return event->Maps;
    const GMatchServerSetup& setup = *StaticDataManager::GetSrvSetup();
    if (IsDuel(kind.type)) return TeamSize(kind.type) == 2 ? setup.duel2v2Maps : setup.duel1v1Maps;
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
    return league ? league->Maps : std::span<const MapObj>();
}

EntityId DrawMap(World& world, std::span<const MapObj> maps) {
    if (maps.empty()) throw Error("the game data has no map for this match");
    return maps[world.Random(static_cast<std::uint32_t>(maps.size()))].Map;
}

// Contestants for the free seats of the plan.
std::vector<Contestant> FindOthers(World& world, const MatchPlan& plan, std::size_t count) {
    const Contestant& first = plan.teams[0].front();
    const Player* player = world.players.Peek(first.dbid);
    const bool isPractice = plan.kind.type == EMatchType::Training || plan.kind.type == EMatchType::FTUE;
    std::vector<Contestant> others;
    if (isPractice || plan.optInKi || !player || count == 0) {
        while (others.size() < count)
            others.push_back(isPractice ? MakeTrainer(world, 0, first) : MakeBot(world, first));
        return others;
    }
    std::vector<std::string> taken;
    for (const std::vector<Contestant>& team : plan.teams)
        for (const Contestant& contestant : team) taken.push_back(contestant.dbid);
    for (const std::string& dbid : ChooseOpponents(world, *player, static_cast<int>(count), taken))
        others.push_back(MakeContestant(world, *world.players.Peek(dbid)));
    return others;
}

int DefeatsInARow(const Player& player) {
    int defeats = 0;
    for (const Battlelog& match : player.document.battlelogs | std::views::reverse) {
        EMatchType type{};
        if (!ParseEnum(match.type, type) || !IsRanked(type)) continue;
        const auto self = std::ranges::find(match.players, player.document.dbid, &BattlelogPlayer::id);
        if (self == match.players.end() || match.winner != 1 - self->team) break;
        defeats++;
    }
    return defeats;
}

std::vector<Contestant> FillSeats(World& world, const MatchPlan& plan) {
    const std::size_t size = TeamSize(plan.kind.type);
    if (plan.teams[0].empty() || plan.teams[0].size() > size || plan.teams[1].size() > size)
        throw Error("wrong number of players for this kind of match");
    const std::vector<Contestant> others =
        FindOthers(world, plan, 2 * size - plan.teams[0].size() - plan.teams[1].size());
    auto other = others.begin();
    std::vector<Contestant> seats;
    for (std::size_t seat = 0; seat < 2 * size; seat++) {
        const std::vector<Contestant>& team = plan.teams[TeamOf(seat)];
        seats.push_back(seat / 2 < team.size() ? team[seat / 2] : *other++);
    }
    if (const Player* player = IsRanked(plan.kind.type) ? world.players.Peek(seats[0].dbid) : nullptr)
        for (std::size_t seat = 1; seat < seats.size(); seat += 2) GoEasy(seats[seat], DefeatsInARow(*player));
    NameApart(world, seats);
    return seats;
}

}  // namespace

const MatchRecord& StartMatch(World& world, MatchPlan plan) {
    ForgetOldMatches(world);
    MatchRecord match;
    match.contestants = FillSeats(world, plan);
    const auto* event = StaticDataManager::GetEntityComponent<GEventTournament>(plan.kind.eventId);
    for (Contestant& contestant : match.contestants) {
        if (event) FitToEvent(world, *event, contestant);
        if (IsDuel(plan.kind.type)) EqualiseLevels(contestant);
        contestant.Hero();  // throws when there is no hero, so that the match isn't started
    }
    match.start = world.MatchTime().milliseconds;
    match.seed = world.Random(1u << 31);

    MatchInstanceData& instance = match.instance;
    instance.matchId = (static_cast<std::uint64_t>(world.Now().milliseconds) << 16) + world.Random(1 << 16);
    instance.type = EnumName(plan.kind.type);
    instance.leagueId = match.contestants.front().leagueId;
    instance.mapId = plan.mapId ? plan.mapId : DrawMap(world, MapsFor(plan.kind, instance.leagueId));
    instance.optInKi = plan.optInKi;
    instance.eventId = plan.kind.eventId;
    instance.eventGuid = plan.kind.eventGuid;
    match.simulatedWatchers = SimulatedWatchersOf(match);

    for (std::uint32_t seat = 0; seat < match.contestants.size(); seat++) {
        const Contestant& contestant = match.contestants[seat];
        if (!contestant.IsPerson()) continue;
        EndSearch(world, contestant.dbid);
        world.All<MatchSeat>().Add(contestant.dbid) = {instance.matchId, seat};
    }
    SettleEvenIfAbandoned(world, instance.matchId);
    return world.All<MatchRecord>().Add(std::to_string(instance.matchId)) = std::move(match);
}

void NoteArrival(World& world, const std::string& dbid) {
    const MatchSeat* seat = world.All<MatchSeat>().Peek(dbid);
    MatchRecord* match = seat ? world.All<MatchRecord>().Find(std::to_string(seat->match)) : nullptr;
    Player* player = world.players.Find(dbid);
    if (!match || !player || std::exchange(match->contestants[seat->seat].hasCome, true)) return;
    for (const EnteredMatchListener& listener : Registered<EnteredMatchListener>::All())
        listener.hear(world, *match, *player);
}

MatchPlan BotsOnly(World& world, MatchKind kind, int medals) {
    MatchPlan plan{std::move(kind), {}};
    for (std::vector<Contestant>& team : plan.teams)
        while (team.size() < TeamSize(plan.kind.type)) team.push_back(MakeBot(world, medals));
    return plan;
}

}  // namespace Korrund
