#include "clientdll/match/StartMatch.h"

#include <algorithm>

#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "clientdll/World.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/EventRules.h"
#include "clientdll/match/MatchCourse.h"
#include "clientdll/match/MatchSearch.h"
#include "clientdll/match/SettleMatch.h"

namespace Korrund {

RECORD(MatchKind)

namespace {

std::span<const MapObj> MapsFor(const MatchKind& kind, EntityId leagueId) {
    if (const auto* event = StaticDataManager::GetEntityComponent<GEvent>(kind.eventId)) return event->Maps;
    if (kind.type == EMatchType::ClanDuel2vs2) return StaticDataManager::GetSrvSetup()->duel2v2Maps;
    if (kind.type == EMatchType::ClanDuel || kind.type == EMatchType::FriendDuel)
        return StaticDataManager::GetSrvSetup()->duel1v1Maps;
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
    return league ? league->Maps : std::span<const MapObj>();
}

EntityId DrawMap(World& world, std::span<const MapObj> maps) {
    if (maps.empty()) throw Corvane::Error("the game data has no map for this match");
    return maps[world.Random(static_cast<std::uint32_t>(maps.size()))].Map;
}

std::vector<Contestant> FillSeats(World& world, const MatchPlan& plan) {
    const std::size_t size = TeamSize(plan.kind.type);
    if (plan.teams[0].empty() || plan.teams[0].size() > size || plan.teams[1].size() > size)
        throw Corvane::Error("these teams don't fit the match");
    const Contestant& first = plan.teams[0].front();
    const bool isPractice = plan.kind.type == EMatchType::Training || plan.kind.type == EMatchType::FTUE;
    std::vector<Contestant> seats;
    for (std::size_t seat = 0; seat < 2 * size; seat++) {
        const std::vector<Contestant>& team = plan.teams[TeamOf(seat)];
        if (seat / 2 < team.size())
            seats.push_back(team[seat / 2]);
        else
            seats.push_back(isPractice ? MakeTrainer(world, 0, first) : MakeBot(world, first));
    }
    return seats;
}

}  // namespace

const MatchRecord& StartMatch(World& world, MatchPlan plan) {
    MatchCourse::KeepOnly(world.MatchCourses(), world.All<MatchRecord>().Keys());
    MatchRecord match;
    match.contestants = FillSeats(world, plan);
    const auto* event = StaticDataManager::GetEntityComponent<GEventTournament>(plan.kind.eventId);
    for (Contestant& contestant : match.contestants) {
        if (event) FitToEvent(world, *event, contestant);
        contestant.Hero();  // or there is no match
    }
    match.start = world.Now().milliseconds;
    match.seed = world.Random(1u << 31);

    MatchInstanceData& instance = match.instance;
    instance.matchId = (static_cast<std::uint64_t>(match.start) << 16) + world.Random(1 << 16);
    instance.type = Corvane::EnumName(plan.kind.type);
    instance.leagueId = match.contestants.front().leagueId;
    instance.mapId = plan.mapId ? plan.mapId : DrawMap(world, MapsFor(plan.kind, instance.leagueId));
    instance.optInKi = plan.optInKi;
    instance.eventId = plan.kind.eventId;
    instance.eventGuid = plan.kind.eventGuid;

    for (std::uint32_t seat = 0; seat < match.contestants.size(); seat++) {
        const Contestant& contestant = match.contestants[seat];
        if (!contestant.IsPerson()) continue;
        EndSearch(world, contestant.dbid);
        LeaveSeat(world, contestant.dbid);
        world.All<MatchSeat>().Add(contestant.dbid) = {instance.matchId, seat};
    }
    return world.All<MatchRecord>().Add(std::to_string(instance.matchId)) = std::move(match);
}

MatchPlan BotsOnly(World& world, MatchKind kind, int medals) {
    MatchPlan plan{std::move(kind), {}};
    for (std::vector<Contestant>& team : plan.teams)
        while (team.size() < TeamSize(plan.kind.type)) team.push_back(MakeBot(world, medals));
    return plan;
}

}  // namespace Korrund
