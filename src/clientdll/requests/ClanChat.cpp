/*
 * Lets clan members write, edit, react to and fetch chat messages. Each request first finds the
 * caller's clan with ClanOfMember, so the phone never chooses which clan's chat it touches.
 * Messages are looked up in that clan and checked before anything is changed.
 */
#include <algorithm>

#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/requests/Clans.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/ClanNumbers.h"
#include "clientdll/clans/Members.h"
#include "clientdll/clans/SimulatedMembers.h"
#include "clientdll/population/LookUp.h"

namespace Korrund {
namespace {

Reply<> AddMsgClan(Call& call, const std::string& written) {
    const std::string clan = ClanOfMember(call.world, call.Me()), text = ChatText(written);
    // The check is made on the result of ChatText, so a text of which nothing remains is refused
    // as well.
    Require(!text.empty());
    const std::string& me = call.Me().document.dbid;
    CheckMayWrite(call.world, clan, me);
    // The message is written first, as an argument, and its result is then handed to AnswerSoon.
    AnswerSoon(call.world, me, WriteMessage(call.world, clan, me, text));
    return Accepted();
}
REQUEST(AddMsgClan)

Reply<> EditMsgClan(Call& call, const EditMsgClanBody& body) {
    const std::string clan = ClanOfMember(call.world, call.Me());
    const std::string& me = call.Me().document.dbid;
    const ClanMessage* message = FindMessage(call.world, clan, body.msg);
    // This check must precede the next one, which dereferences the message.
    Require(message, "MessageNotFound");
    Require(MayEditMessage(*LookUpClan(call.world, clan), me, *message), "NoPermission");
    RewriteMessage(call.world, clan, body.msg, me, ChatText(body.txt));
    return Accepted();
}
REQUEST(EditMsgClan)

Reply<> ReactMsgClan(Call& call, const ReactMsgClanBody& body) {
    const std::string clan = ClanOfMember(call.world, call.Me());
    const ClanMessage* message = FindMessage(call.world, clan, body.msg);
    // A message with an empty text counts as not found here, though it still has a record.
    Require(message && !message->text.empty(), "MessageNotFound");
    Require(message->Type() != EClanMessageType::System, "NoPermission");
    // Only reactions listed in the server's ClanNumbers are accepted.
    Require(std::ranges::count(ServerNumbers<ClanNumbers>().reactions, body.id));
    ToggleReaction(call.world, clan, body.msg, call.Me().document.dbid, body.id);
    return Accepted();
}
REQUEST(ReactMsgClan)

Reply<GetMessagesResult> GetMsgsClan(Call& call, const GetMsgsClanBody& body) {
    // OlderMessages takes the end before the start.
    return GetMessagesResult{{}, OlderMessages(call.world, ClanOfMember(call.world, call.Me()), body.end, body.start)};
}
REQUEST(GetMsgsClan)

}  // namespace
}  // namespace Korrund
