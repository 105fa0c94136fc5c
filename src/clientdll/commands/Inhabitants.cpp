// Commands for the world's other players. A NAME with a blank stands in quotes.

#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Presence.h"

namespace Korrund {
namespace {

// Takes two words, the player and the request. Whatever is left of the arguments is the body and
// is passed on as it stands, so its JSON needs no quotes around it. Without a body an empty object
// is sent.
void ActAsPlayer(Connection& connection, std::string_view arguments) {
    World& world = connection.Servers();
    const std::string dbid = PlayerCalled(world, TakeWord(arguments)).document.dbid;
    const std::string request = TakeWord(arguments);
    const std::optional<Response> response = ActAs(world, dbid, request, arguments.empty() ? "{}" : arguments);
    // ActAs may give no response at all. Then nothing is printed and the command still succeeds;
    // only a refusal makes it fail.
    if (response && response->isRefusal) throw Error(request + " was refused: " + response->json);
    if (response) connection.Print(response->json);
}
COMMAND("as", "NAME REQUEST BODY: that player sends the request; fails when it is refused", ActAsPlayer)

void SetPresence(Connection& connection, std::string_view arguments) {
    World& world = connection.Servers();
    const Player& player = PlayerCalled(world, TakeWord(arguments));
    // Three cases: no number passes nullopt and lifts the forced presence, 0 forces him away, and
    // any other number forces him online.
    ForcePresence(world, player.document.dbid,
                  arguments.empty() ? std::nullopt : std::optional(NumberFrom(arguments) != 0));
}
COMMAND("presence", "NAME 1|0: he is online, or away, until this is given without a number", SetPresence)

void QuietInhabitants(Connection& connection, std::string_view on) {
    SetQuiet(connection.Servers(), NumberFrom(on) != 0);
}
COMMAND("quiet", "1 or 0: the inhabitants do nothing unasked, or live on", QuietInhabitants)

void PrintPlayer(Connection& connection, std::string_view arguments) {
    World& world = connection.Servers();
    // The name only serves to find the id. What is printed comes from LookUpPlayer, the public
    // view, and not from the player's own document.
    connection.Print(ToJson(LookUpPlayer(world, PlayerCalled(world, TakeWord(arguments)).document.dbid)));
}
COMMAND("who", "NAME: prints what anybody may know of that player", PrintPlayer)

void PrintNeighbours(Connection& connection, std::string_view medals) {
    World& world = connection.Servers();
    // KeysBelow leaves out its bound, hence the + 1: for MEDALS 400 it asks for those below 401,
    // so players with exactly 400 are among them. The second argument limits the list to ten.
    for (const std::string& dbid : world.players.KeysBelow(WholeNumberFrom(medals) + 1, 10)) {
        const PublicPlayer player = LookUpPlayer(world, dbid).value();
        connection.Print(std::to_string(player.medals) + " \"" + player.name +
                         (player.clan ? "\" of " + player.clan->name : "\""));
    }
}
COMMAND("ladder", "MEDALS: prints the ten best players who have no more", PrintNeighbours)

}  // namespace
}  // namespace Korrund
