/*
 * Lets clan members ask each other for duels and for partners in 2v2 events. Posting goes through
 * PostMatchRequest and accepting through JoinMatchRequest, and the match type tells the variants
 * apart. Duels have separate requests for posting and accepting, while RequestClanEvent does both,
 * depending on whether a group id is given.
 */
#include <algorithm>

#include "Tovrenn.Contract/requests/Clans.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/MatchRequests.h"
#include "clientdll/events/EventRecords.h"

namespace Korrund {
namespace {

// Requests a duel on a map or with the rules of an event that the game's data allows for duels.
Reply<> PostDuel(Call& call, const RequestClanDuelBody& body, EMatchType type) {
    const GMatchServerSetup& setup = *StaticDataManager::GetSrvSetup();
    const bool isOfTeams = TeamSize(type) == 2;
    // Exactly one of map and event must be given; both or neither is refused. The next check
    // relies on this when it reads the event id in the absence of a map.
    Require(body.mapid.has_value() != body.eventid.has_value());
    Require(body.mapid
                ? std::ranges::count(isOfTeams ? setup.duel2v2Maps : setup.duel1v1Maps, *body.mapid, &MapObj::Map)
                : std::ranges::count(isOfTeams ? setup.duel2v2Events : setup.duel1v1Events, *body.eventid,
                                     &EventObj::Event));
    // Whichever of the two is absent is passed as 0.
    PostMatchRequest(call, {type, body.eventid.value_or(0)}, body.mapid.value_or(0), ChatText(body.text));
    return Accepted();
}

Reply<> RequestClanDuel(Call& call, const RequestClanDuelBody& body) {
    return PostDuel(call, body, EMatchType::ClanDuel);
}
REQUEST(RequestClanDuel)

Reply<> RequestClanDuel2v2(Call& call, const RequestClanDuelBody& body) {
    return PostDuel(call, body, EMatchType::ClanDuel2vs2);
}
REQUEST(RequestClanDuel2v2)

Reply<> AcceptClanDuel(Call& call, const AcceptClanDuelBody& body) {
    JoinMatchRequest(call, body.token, EMatchType::ClanDuel, 1);
    return Accepted();
}
REQUEST(AcceptClanDuel)

Reply<> AcceptClanDuel2v2(Call& call, const AcceptClanDuelBody& body) {
    // A missing team means 0, and any number other than 0 becomes 1.
    JoinMatchRequest(call, body.token, EMatchType::ClanDuel2vs2, body.team.value_or(0) != 0);
    return Accepted();
}
REQUEST(AcceptClanDuel2v2)

Reply<> RequestClanEvent(Call& call, const RequestClanEventBody& body) {
    const MatchKind kind = EventMatchKind(call.world, body.uuid);
    // Other kinds of events can't be played through a clan request.
    Require(kind.type == EMatchType::Event2vs2);
    if (!body.groupid) {
        PostMatchRequest(call, kind, 0, "");
        return Accepted();
    }
    const OpenRequest* request = call.world.All<OpenRequest>().Peek(*body.groupid);
    // The kind is compared too, so that the id of a duel or of another event's request can't be
    // joined here.
    Require(request && request->kind == kind, "RequestGone");
    JoinMatchRequest(call, *body.groupid, kind.type, 0);
    return Accepted();
}
REQUEST(RequestClanEvent)

}  // namespace
}  // namespace Korrund
