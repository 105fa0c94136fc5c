// Commands for friends. A NAME with a blank stands in quotes.

#include "Tovrenn.Contract/requests/Friends.h"
#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/friends/Friendship.h"
#include "clientdll/population/Population.h"

namespace Korrund {
namespace {

// The invitation belongs to the named player, not to the one on this phone. Whoever opens the link
// answers that player's invitation.
void PrintInvitation(Connection& connection, std::string_view name) {
    World& world = connection.Servers();
    connection.Print("mirevale://addfriend?deep_link_value=addfriend&inviteId=" +
                     InvitationOf(world, PlayerCalled(world, TakeWord(name)).document.dbid));
}
COMMAND("invitation", "NAME: prints the link with which that player invites friends", PrintInvitation)

void LetSend(World& world, std::string_view name, const Rpc<std::string>& request, const std::string& body) {
    // The named player is the sender, and the body is a single string that BodyText turns into the
    // request's text. A refusal ends the command with the servers' JSON as its reason.
    const std::string dbid = PlayerCalled(world, TakeWord(name)).document.dbid;
    const std::optional<Response> response = ActAs(world, dbid, request.name, BodyText(body));
    if (response->isRefusal) throw Error("the servers refused " + std::string(request.name) + ": " + response->json);
}

// The roles are the reverse of "invitation": here the player on this phone is the one who invites,
// and NAME sends InviteFriend with that invitation.
void Befriend(Connection& connection, std::string_view name) {
    World& world = connection.Servers();
    LetSend(world, name, Requests::InviteFriend, InvitationOf(world, Call(connection).Me().document.dbid));
}
COMMAND("befriend", "NAME: that player opens the player's invitation", Befriend)

void LetChallenge(Connection& connection, std::string_view name) {
    // The body holds the id of the player on this phone, because he is the one to be challenged;
    // NAME is the sender.
    LetSend(connection.Servers(), name, Requests::RequestFriendDuel, Call(connection).Me().document.dbid);
}
COMMAND("challenge", "NAME: that simulated friend asks the player for a duel", LetChallenge)

}  // namespace
}  // namespace Korrund
