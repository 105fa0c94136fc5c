#include "clientdll/match/Matches.h"

#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/PhoneMatch.h"

namespace Korrund {
namespace {

constexpr double FindingSeconds = 3;

EntityId DrawMap(World& world, EntityId league) {
    const auto* data = StaticDataManager::GetEntityComponent<GMatchLeague>(league);
    if (!data || data->Maps.empty()) throw Corvane::Error("league " + std::to_string(league) + " has no map");
    return data->Maps[world.Random(static_cast<std::uint32_t>(data->Maps.size()))].Map;
}

// Whom the servers have found, and what for.
struct Pairing {
    std::vector<Contestant> contestants;
    EMatchType type = EMatchType::Ranking;
    bool optInKi = false;
    std::optional<MatchSpectatorData> spectator;
};

void BeginMatch(Connection& connection, Pairing pairing) {
    World& world = connection.Servers();
    MatchInstanceData instance;
    instance.matchId = (static_cast<std::uint64_t>(world.Now().milliseconds) << 16) + world.Random(1 << 16);
    instance.type = Corvane::EnumName(pairing.type);
    instance.leagueId = pairing.contestants.front().leagueId;
    instance.mapId = DrawMap(world, instance.leagueId);
    instance.optInKi = pairing.optInKi;
    connection.match = std::make_shared<PhoneMatch>(std::move(instance), std::move(pairing.contestants),
                                                    world.Random(1u << 31), std::move(pairing.spectator));
    connection.Tell([&world, match = connection.match] { match->Open(world.Now()); });
    connection.EnterState("match");
}

// Runs `pair` when the search is over. Where it finds nobody the player is back in the lobby.
bool SearchMatch(Connection& connection, std::function<Pairing(World&, const Player&)> pair,
                 double seconds = FindingSeconds) {
    const bool isFree = connection.State() == "lobby" || (connection.State() == "matchresult" && !connection.match);
    if (!isFree || !connection.Me()) return false;
    connection.EnterState("requestmatch");
    connection.After(seconds, [&connection, pair = std::move(pair)] {
        const Call call{connection, connection.Servers()};
        BeginMatch(connection, pair(call.world, call.Me()));  // another phone may have deleted the player
    });
    return true;
}

Pairing PairWithBot(World& world, const Player& player, bool optInKi) {
    Pairing pairing;
    pairing.optInKi = optInKi;
    pairing.contestants.push_back(MakeContestant(player));
    const int medals = std::max(0, player.document.medals + static_cast<int>(world.Random(61)) - 30);
    pairing.contestants.push_back(MakeBot(world, medals, pairing.contestants.front()));
    return pairing;
}

// The player waits no longer for somebody: a bot will do.
void OptInKiMatch(Call& call) {
    if (call.connection.State() == "requestmatch")
        BeginMatch(call.connection, PairWithBot(call.world, call.Me(), true));
}
REQUEST(OptInKiMatch)

Reply<> RequestTraining(Call& call, const RequestTrainingBody& body) {
    const bool isAccepted = SearchMatch(call.connection, [body](World& world, const Player& player) {
        Pairing pairing;
        pairing.type = EMatchType::Training;
        Contestant me = MakeContestant(player);
        if (IsSet(body.hero.value_or(0))) {
            me.deck[0].id = *body.hero;
            me.data.skinId = body.skin.value_or(0);
        }
        pairing.contestants = {me, MakeTrainer(world, body.diff, me)};
        return pairing;
    });
    if (!isAccepted) return Refused();
    return Accepted();
}
REQUEST(RequestTraining)

// Matches of friends and clans can't be watched yet: they are nowhere to be found.
void RequestSpectate(Call& call, const RequestSpectateBody& body) {
    if (body.type != "Random") return;
    SearchMatch(call.connection, [body](World& world, const Player& player) {
        const int from = std::max(body.minmedals.value_or(0), 0);
        const int to = body.maxmedals > from ? *body.maxmedals : from + 300;
        const int medals = from + static_cast<int>(world.Random(static_cast<std::uint32_t>(to - from)));
        Pairing pairing;
        pairing.contestants = {MakeBot(world, medals), MakeBot(world, medals)};
        pairing.spectator.emplace();
        pairing.spectator->name = player.document.name;
        pairing.spectator->owner = static_cast<std::uint64_t>(player.document.id);
        pairing.spectator->isHuman = true;
        return pairing;
    });
}
REQUEST(RequestSpectate)

Reply<MatchRPCResult> MatchRPC(Call& call, const MatchRPCBody& body) {
    PhoneMatch* match = call.connection.match.get();
    bool isAccepted = false;
    if (match && !match->IsWatched() && body.rpc == MatchRPCBody::Move)
        isAccepted = match->Match().MoveHero(0, {body.posx.value_or(0), body.posy.value_or(0)});
    if (match && !match->IsWatched() && body.rpc == MatchRPCBody::Attack)
        isAccepted = match->Match().AttackWithHero(0, body.id.value_or(0));
    return MatchRPCResult{isAccepted};
}
REQUEST(MatchRPC)

// For the teammate. Matches of two against two aren't played yet, so nobody listens.
void TeamRPC(Call&) {}
REQUEST(TeamRPC)

}  // namespace

bool RequestRankedMatch(Connection& connection) {
    return SearchMatch(connection,
                       [](World& world, const Player& player) { return PairWithBot(world, player, false); });
}

void CloseMatch(Connection& connection) {
    if (connection.match) connection.Tell([match = std::exchange(connection.match, nullptr)] { match->Close(); });
}

}  // namespace Korrund
