/*
 * Applies RECORD to the clan bodies and results, from searches and membership to chat, duels and
 * events.
 */
#include "Tovrenn.Contract/requests/Clans.h"

namespace Korrund {

RECORD(FindClanBody)
RECORD(FindClanResult)
RECORD(FindClansBody)
RECORD(FindClansResult)
RECORD(JoinClanBody)
RECORD(ClanActionBody)
RECORD(EditMsgClanBody)
RECORD(ReactMsgClanBody)
RECORD(GetMsgsClanBody)
RECORD(GetMessagesResult)
RECORD(RequestClanDuelBody)
RECORD(AcceptClanDuelBody)
RECORD(RequestClanEventBody)

}  // namespace Korrund
