#include "clientdll/Seasons.h"

#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/World.h"
#include "clientdll/rankings/Tournaments.h"

namespace Korrund {
namespace {

void EndSeason(Connection& connection, std::string_view arguments) {
    if (arguments != "end") throw Corvane::Error("say: season end");
    World& world = connection.Servers();
    world.SetClock(CurrentSeason(world).end.AddSeconds(1));
}
COMMAND("season", "end: time passes until the season is over", EndSeason)

void EndTournament(Connection& connection, std::string_view arguments) {
    ETournamentType type = ETournamentType::Season;
    if (TakeWord(arguments) != "end" || !Corvane::ParseEnum(TakeWord(arguments), type) || !TournamentPrizes(type))
        throw Corvane::Error("say: tournament end Daily, or Weekly");
    World& world = connection.Servers();
    world.SetClock(Corvane::Time::FromSeconds(RunningRound(world, type).end.epoch_time + 1));
}
COMMAND("tournament", "end Daily|Weekly: time passes until its round is over", EndTournament)

}  // namespace
}  // namespace Korrund
