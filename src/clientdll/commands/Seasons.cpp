/*
 * Console commands that end a season or a tournament round, or set a player's tournament points.
 * An end is reached only by moving the world's clock; nothing is closed here directly.
 */
#include "clientdll/Seasons.h"

#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/rankings/Tournaments.h"

namespace Korrund {
namespace {

void EndSeason(Connection& connection, std::string_view arguments) {
    if (arguments != "end") throw Error("say: season end");
    World& world = connection.Servers();
    // One second later, so that the end itself already lies in the past.
    world.SetClock(CurrentSeason(world).end.AddSeconds(1));
}
COMMAND("season", "end: time passes until the season is over", EndSeason)

void ArrangeTournament(Connection& connection, std::string_view arguments) {
    const std::string verb = TakeWord(arguments);
    ETournamentType type = ETournamentType::Season;
    // The order of the tests matters: the type is read from the words after the verb. A type that
    // parses but has no prizes is refused as well.
    if ((verb != "end" && verb != "points") || !ParseEnum(TakeWord(arguments), type) || !TournamentPrizes(type))
        throw Error("say: tournament end Daily, or tournament points Weekly 12");
    World& world = connection.Servers();
    if (verb == "points")
        return SetTournamentPoints(world, Call(connection).Me(), type, WholeNumberFrom(TakeWord(arguments)));
    world.SetClock(Time::FromSeconds(RunningRound(world, type).end.epoch_time + 1));
}
COMMAND("tournament", "end Daily|Weekly: time passes until its round is over; points Daily|Weekly N: he has so many",
        ArrangeTournament)

}  // namespace
}  // namespace Korrund
