#include "clientdll/clans/MatchRequests.h"

#include <algorithm>

#include "Tovrenn.Contract/requests/Clans.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/ClanNumbers.h"
#include "clientdll/clans/Members.h"
#include "clientdll/clans/SimulatedMembers.h"
#include "clientdll/events/EventPlan.h"
#include "clientdll/events/EventRecords.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/MatchSearch.h"
#include "clientdll/match/Matches.h"
#include "clientdll/match/RunningMatches.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Presence.h"

namespace Korrund {

RECORD(OpenRequest::Place)
RECORD(OpenRequest)

struct RequestJoined {  // The request that a member has joined, by his dbid.
    std::string token;
    FIELDS(RequestJoined, token)
};
RECORD(RequestJoined)

// The chat message about a running match, by the match's id.
struct MatchNotice {
    std::string clan, message;
    FIELDS(MatchNotice, clan, message)
};
RECORD(MatchNotice)

namespace {

constexpr double TendingSeconds = 3;

// The message's text; without `result` while the match is running.
std::string NoticeText(const MatchRecord& match, const MatchResultData* result) {
    MatchSystemMessage notice;
    notice.id = EnumName(EClanNotice::member_duel_clan);
    notice.member = match.contestants.front().dbid;
    notice.instance = match.instance.matchId;
    notice.srvguid = MatchServer;
    ClanMatchResultData& data = notice.data.emplace();
    data.type = match.instance.type;
    if (result) data.winner = static_cast<std::int32_t>(result->winnerTeamId);
    for (std::size_t seat = 0; seat < match.contestants.size(); seat++) {
        const Contestant& contestant = match.contestants[seat];
        TeamMemberData& member = (TeamOf(seat) == 0 ? data.teama : data.teamb).members.emplace_back();
        member.human = !contestant.dbid.empty();
        member.id = member.human ? contestant.dbid : contestant.data.name;
        member.hero = contestant.deck[0].id;
        member.skin = contestant.data.skinId;
        member.stars = result ? result->StarsOf(TeamOf(seat)) : 0;
        for (const DeckCard& card : std::span(contestant.deck).subspan(1)) member.cards.push_back(card.id);
    }
    return ToJson(notice);
}

void TellResultInChat(World& world, const MatchRecord& match, const MatchResultData& result) {
    EndMatchNotice(world, match.instance.matchId, NoticeText(match, &result));
}
ON_MATCH_SETTLED(TellResultInChat)

void BeginClanMatch(World& world, const OpenRequest request) {
    MatchPlan plan{.kind = request.kind, .teams = {}, .mapId = request.mapId};
    for (const OpenRequest::Place& place : request.places) {
        Player& player = *world.players.Find(place.member);
        WithdrawMatchRequest(world, place.member);
        plan.teams[place.team].push_back(MakeContestant(world, player));
    }
    const MatchRecord& match = StartMatch(world, std::move(plan));
    world.All<MatchNotice>().Add(std::to_string(match.instance.matchId)) = {
        request.clan, WriteMessage(world, request.clan, match.contestants.front().dbid, NoticeText(match, nullptr),
                                   EClanMessageType::System)};
}

void RemoveAbsentMembers(World& world, const OpenRequest& request) {
    for (const OpenRequest::Place& place : std::vector(request.places))
        if (!PresenceOf(world, place.member).isOnline) WithdrawMatchRequest(world, place.member);
}

// Updates an open request: removes members who have gone offline, ends requests of simulated players after their time
// and requests for an event that is over, and finds opponents for a complete pair.
void TendMatchRequest(World& world, const std::string& token) {
    const OpenRequest* open = world.All<OpenRequest>().Peek(token);
    if (!open) return;
    const Time patience = Time{open->time}.AddSeconds(ServerNumbers<ClanNumbers>().requestSeconds);
    const bool isGivenUp = (!HasPerson(world, *open) && world.Now() >= patience) ||
                           (IsEvent(open->kind.type) && !RunningEvent(world, open->kind.eventGuid));
    if (isGivenUp)
        for (const OpenRequest::Place& place : std::vector(open->places)) WithdrawMatchRequest(world, place.member);
    else
        RemoveAbsentMembers(world, *open);
    if (!(open = world.All<OpenRequest>().Peek(token))) return;
    const auto isAtHand = [&](const OpenRequest::Place& place) { return IsAtHand(world, place.member); };
    if (open->IsFull() && std::ranges::all_of(open->places, isAtHand)) return BeginClanMatch(world, *open);
    Schedule(world, "TendMatchRequest", token, world.Now().AddSeconds(TendingSeconds));
}
DUE_WORK(TendMatchRequest)

void TakePlace(Call& call, const std::string& token, std::uint32_t team) {
    World& world = call.world;
    const std::string& me = call.Me().document.dbid;
    OpenRequest& request = *world.All<OpenRequest>().Find(token);
    Require(!RunningMatches(world).contains(me), "PlayerBusy");
    if (FindInhabitant(world, me)) {
        Require(PresenceOf(world, me).isOnline, "PlayerBusy");
    } else {
        Require(!IsEvent(request.kind.type) || HasTicket(call.Me(), request.kind.eventGuid), "NoTickets");
        if (call.Phone().State() != "requestmatch" || !world.All<RequestJoined>().Has(me)) {
            Require(EnterWait(call.Phone()), "PlayerBusy");
            WaitWhile(call.Phone(), [me](World& later) { return later.All<RequestJoined>().Has(me); },
                      {std::string(Requests::RequestClanDuel.name), "RequestGone"});
        }
    }
    EndSearch(world, me);
    if (!FindInhabitant(world, me)) ReportPresence(world, me, true);
    request.places.push_back({me, team});
    world.All<RequestJoined>().Add(me).token = token;
    if (request.IsFull())
        for (const OpenRequest::Place& place : request.places) RequireAtHand(world, place.member);
    if (request.IsFull() && !IsEvent(request.kind.type)) return BeginClanMatch(world, request);
    Schedule(world, "TendMatchRequest", token, world.Now().AddSeconds(TendingSeconds));
    if (!FindInhabitant(world, me)) AcceptSoon(world, token);
}

}  // namespace

ON_SEARCH_ENDED(WithdrawMatchRequest)

void EndMatchNotice(World& world, std::uint64_t matchId, const std::string& text) {
    const std::string id = std::to_string(matchId);
    const MatchNotice* notice = world.All<MatchNotice>().Peek(id);
    if (!notice) return;
    RewriteMessage(world, notice->clan, notice->message, "", text);
    world.All<MatchNotice>().Remove(id);
}

bool OpenRequest::HasRoomIn(std::uint32_t team) const {
    const std::size_t size = team > 1 || (team == 1 && IsEvent(kind.type)) ? 0 : TeamSize(kind.type);
    return static_cast<std::size_t>(std::ranges::count(places, team, &Place::team)) < size;
}

bool HasPerson(World& world, const OpenRequest& request) {
    return std::ranges::any_of(request.places, [&](const auto& place) { return !FindInhabitant(world, place.member); });
}

void PostMatchRequest(Call& call, MatchKind kind, EntityId mapId, std::string text) {
    World& world = call.world;
    const std::string token = world.RandomId();
    world.All<OpenRequest>().Add(token) = {
        ClanOfMember(world, call.Me()), std::move(kind), mapId, std::move(text), world.Now().milliseconds, {}};
    TakePlace(call, token, 0);
}

void JoinMatchRequest(Call& call, const std::string& token, EMatchType type, std::uint32_t team) {
    const std::string clan = ClanOfMember(call.world, call.Me());
    const OpenRequest* request = call.world.All<OpenRequest>().Peek(token);
    Require(request && request->clan == clan && request->kind.type == type, "RequestGone");
    Require(MatchRequestOf(call.world, call.Me().document.dbid).token != token, "PlayerBusy");
    Require(request->HasRoomIn(team), "TeamFull");
    TakePlace(call, token, team);
}

void WithdrawMatchRequest(World& world, const std::string& dbid) {
    const RequestJoined* joined = world.All<RequestJoined>().Peek(dbid);
    if (!joined) return;
    const std::string token = joined->token;
    world.All<RequestJoined>().Remove(dbid);
    OpenRequest& request = *world.All<OpenRequest>().Find(token);
    std::erase_if(request.places, [&](const OpenRequest::Place& place) { return place.member == dbid; });
    if (request.places.empty()) world.All<OpenRequest>().Remove(token);
}

MatchRequestData MatchRequestOf(World& world, const std::string& dbid) {
    const RequestJoined* joined = world.All<RequestJoined>().Peek(dbid);
    if (!joined) return {};
    const OpenRequest& request = *world.All<OpenRequest>().Peek(joined->token);
    const std::array<PublicCard, 9> deck = ActiveDeckOf(*world.players.Peek(dbid));
    MatchRequestData shown;
    shown.token = joined->token;
    shown.type = EnumName(request.kind.type);
    shown.team = std::ranges::find(request.places, dbid, &OpenRequest::Place::member)->team;
    shown.eventuuid = request.kind.eventGuid;
    shown.hero = deck[0].entity;
    for (const PublicCard& card : std::span(deck).subspan(1)) shown.cards.push_back(card.entity);
    shown.time = static_cast<std::uint64_t>(request.time);
    shown.text = request.text;
    return shown;
}

}  // namespace Korrund
