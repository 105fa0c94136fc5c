// The requests of the clan service to the servers.

#include <cmath>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/requests/Clans.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/clans/manager/ClanManager.h"
#include "Tovrenn.Runtime/core/CommunityService.h"
#include "Tovrenn.Runtime/core/RequestedMatchType.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {

namespace {

// The error given when no usable answer came; GetClanProfil also gives it when the text of the
// answer can't be read as a clan.
constexpr std::string_view NoConnection = "FAILED_TO_CONNECT";

// Takes `params` by value: the caller passes what is special to its event, such as the clan_id of
// UpdateClan, and the fields of the form are added to that.
void LogClanForm(std::string_view event, Params params, const ClanCreationData& data) {
    params.Set("country", data.country);
    params.Set("requiered_medals", data.requiredMedals);
    params.Set("type", data.type);
    params.Set("frame_id", data.badgeFrameId);
    params.Set("symbol_id", data.badgeSymbolId);
    AnalyticsManager::LogEvent(event, params);
}

// Serves both GetClans overloads. A failed request gives an empty list, so `result` can't tell it
// from a search without hits.
Subscription SearchClans(const FindClansBody& filters, IClanManager::Clans result) {
    return Send(Requests::FindClans, filters, [result = std::move(result)](const Outcome<FindClansResult>& outcome) {
        result(outcome ? outcome.answer.clans : std::vector<ClanProfilData>());
    });
}

// Turns the Error of a malformed text into nullopt, so that an unreadable answer takes the same
// path as none at all.
std::optional<ClanData> ReadClan(const std::string& text) {
    try {
        return FromJson<ClanData>(text);
    } catch (const Error&) {
        return std::nullopt;
    }
}

}  // namespace

// Sends the request and reports to `done` through a signal of its own. The sending is kept in
// untilDestroyed_ and the caller gets only the connection of `done`, so giving that up silences
// `done` while the request goes on and `accepted` still runs. Body is deduced from `request`
// alone, which lets callers write the body as a braced list.
template <class Body>
Subscription ClanManager::Request(const Rpc<Body>& request, const std::type_identity_t<Body>& body, Done done,
                                  std::string_view notSent, std::function<void()> accepted) {
    // Shared, because the answer comes after this method has returned: the copy in the handler
    // keeps the signal alive until then.
    const auto asker = std::make_shared<Signal<const std::string&>>();
    Subscription subscription = done ? asker->Connect(std::move(done)) : Subscription();
    // `notSent` is captured as a view, so its text must live until the answer comes; pass a
    // constant such as NoConnection.
    untilDestroyed_ += Send(request, body, [=](const Outcome<>& outcome) {
        // `accepted` runs before the signal, so its work, such as AllowHistory in JoinClan, is
        // done when `done` is called. A refusal hands on the server's own error, and any other
        // failure gives `notSent`.
        if (outcome && accepted) accepted();
        (*asker)(outcome || outcome.kind == Verdict::Refused ? outcome.error : std::string(notSent));
    });
    return subscription;
}

// --- finding, founding, joining

Subscription ClanManager::GetClanProfil(const std::string& clanId, Profile result) {
    return AskCommunityService("/profile/getclan?id=" + EscapeQueryValue(clanId), [result](const auto& text) {
        // Must come before the reading: an empty answer means that there is no such clan, while an
        // unreadable one counts as a failed connection.
        if (text && text->empty()) return result(nullptr, "ClanNotFound");
        const std::optional<ClanData> clan = text ? ReadClan(*text) : std::nullopt;
        // The pointer leads to a local of this handler, so `result` must copy what it wants to
        // keep.
        clan ? result(&*clan, "") : result(nullptr, std::string(NoConnection));
    });
}

Subscription ClanManager::GetClanToJoin(const std::string& pattern, Clans result) {
    return Send(Requests::FindClan, {pattern}, [result = std::move(result)](const Outcome<FindClanResult>& outcome) {
        // A count and a value: one copy of the clan after a success, an empty list after a
        // failure.
        result(std::vector(outcome ? 1 : 0, outcome.answer.clan));
    });
}

Subscription ClanManager::GetClans(const std::string& nameFilter, Clans result) {
    FindClansBody filters;
    filters.name = nameFilter;
    return SearchClans(filters, std::move(result));
}

Subscription ClanManager::GetClans(const std::string& nameFilter, int minMedals, int spaceLeft, int minMembers,
                                   int maxMembers, const std::string& country, EClanType clanType, Clans result) {
    const std::string type(EnumName(clanType));
    // The values go in by position, in an order that differs from the parameters: spaceLeft comes
    // before minMedals. Swapped integers would still compile.
    return SearchClans({type, spaceLeft, minMedals, country, minMembers, maxMembers, nameFilter}, std::move(result));
}

Subscription ClanManager::CreateClan(const ClanCreationData& data, Done done) {
    // The lambda keeps a copy of `data`, as the caller's object may be gone when the answer
    // arrives.
    return Request(Requests::CreateClan, data, std::move(done), GeneralRefusal,
                   [data] { LogClanForm("clan_create", {}, data); });
}

Subscription ClanManager::UpdateClan(const ClanCreationData& data, Done done) {
    // The clan's id is read when the request is sent, so the event names the clan that was edited
    // even if the player has left it by the time of the answer.
    return Request(Requests::EditClan, data, std::move(done), GeneralRefusal, [data, id = ClanId()] {
        LogClanForm("clan_edit", {{"clan_id", id}}, data);
    });
}

Subscription ClanManager::JoinClan(const ClanData& clanData, Done done) {
    // A copy that outlives `clanData`. Its member count is the one from before the joining, and
    // that is what gets logged.
    const ClanProfilData clan = clanData.clan.value_or(ClanProfilData());
    return Request(Requests::JoinClan, {clan.id}, std::move(done), NoConnection, [this, clan] {
        AnalyticsManager::LogEvent("clan_join", {{"clan_id", clan.id}, {"member_count", clan.members}});
        chat_.AllowHistory();
    });
}

Subscription ClanManager::LeaveClan(Done done) {
    // Counted before the request, since the player may have no clan data when the answer comes.
    // Without data it is 0.
    const int members = Data() ? static_cast<int>(Data()->members.size()) : 0;
    return Request(Requests::LeaveClan, {}, std::move(done), NoConnection, [id = ClanId(), members] {
        AnalyticsManager::LogEvent("clan_leave", {{"clan_id", id}, {"member_count", members}});
    });
}

// --- members

Subscription ClanManager::ActOnMember(const std::string& memberId, const char* action, Done done,
                                      std::optional<std::string> role) {
    // The one request behind all member actions, for the player's own clan. `role` is filled by
    // ChangeMember alone, with the name of the enumerator.
    return Request(Requests::ClanAction, {ClanId(), memberId, action, std::move(role)}, std::move(done), NoConnection);
}

Subscription ClanManager::AcceptMember(const std::string& memberId, Done done) {
    return ActOnMember(memberId, ClanActionBody::Accept, std::move(done));
}

Subscription ClanManager::KickMember(const std::string& memberId, Done done) {
    return ActOnMember(memberId, ClanActionBody::Kick, std::move(done));
}

Subscription ClanManager::BanMember(const std::string& memberId, Done done) {
    return ActOnMember(memberId, ClanActionBody::Ban, std::move(done));
}

Subscription ClanManager::ChangeMember(const std::string& memberId, EClanMemberType type, Done done) {
    return ActOnMember(memberId, ClanActionBody::Change, std::move(done), std::string(EnumName(type)));
}

// --- the chat

Subscription ClanManager::LoadChatHistory(Result result) {
    // History is loaded backwards from this message. Without it no request goes out, and `result`
    // hears false before the method returns. `result` isn't tested for being empty, so it must be
    // set.
    const ClanMessage* end = chat_.EndOfHistory();
    if (!end) {
        result(false);
        return {};
    }
    const auto asker = std::make_shared<Signal<bool>>();
    Subscription subscription = asker->Connect(std::move(result));
    // Keeps the id and not the pointer, because the chat may change before the page arrives.
    // `asker` is passed on to the callback of AddHistory, so it lives until that has reported.
    const auto onPage = [this, asker, endId = end->id](const Outcome<GetMessagesResult>& outcome) {
        if (!outcome) return (*asker)(false);
        chat_.AddHistory(outcome.answer.chats, endId, [asker](bool isAdded) { (*asker)(isAdded); });
    };
    // The server takes whole milliseconds: 12.3456 seconds become 12346. Rounding, unlike cutting
    // off, doesn't lose a millisecond when the product falls just below a whole number.
    untilDestroyed_ += Send(Requests::GetMsgsClan, {.end = std::llround(end->time.epoch_time * 1000)}, onPage);
    return subscription;
}

Subscription ClanManager::SendMessage(const std::string& message, Done done) {
    const std::string text = FilterTags(CleanText(message));
    // Tested after both filters, so a message of which they leave nothing is refused here, without
    // a request.
    if (!text.empty()) return Request(Requests::AddMsgClan, text, std::move(done));
    if (done) done(std::string(GeneralRefusal));
    return {};
}

Subscription ClanManager::EditMessage(const std::string& messageId, const std::string& message, Done done) {
    return Request(Requests::EditMsgClan, {messageId, CleanText(message)}, std::move(done));
}

Subscription ClanManager::AddReaction(const std::string& messageId, const std::string& emoteId, Result result) {
    // Turns the error text into a flag: empty means true. The body takes the emote before the
    // message, the reverse of the parameters, and both are strings, so a mix-up would compile.
    return Request(Requests::ReactMsgClan, {emoteId, messageId},
                   [result = std::move(result)](const std::string& error) {
                       if (result) result(error.empty());
                   });
}

// The request is the same as for adding, so call it only when the player's reaction is there;
// otherwise it sets one.
Subscription ClanManager::RemoveReaction(const std::string& messageId, const std::string& emoteId, Result result) {
    return AddReaction(messageId, emoteId, std::move(result));  // a second request removes the reaction
}

// --- matches

template <class Body>
Subscription ClanManager::RequestMatch(const Rpc<Body>& request, const std::type_identity_t<Body>& body, Done done) {
    // Set before the sending, so the type is known whenever the match comes. It stays set when the
    // request is refused.
    SetRequestedMatchType(ERequestedMatchType::ClanMatch);
    return Request(request, body, std::move(done));
}

Subscription ClanManager::RequestClanDuelMap(const std::string& message, EntityId mapid, Done done) {
    // A map and an event share one request: the field that isn't named here keeps its default.
    return RequestMatch(Requests::RequestClanDuel, {.text = CleanText(message), .mapid = mapid}, std::move(done));
}

Subscription ClanManager::RequestClanDuelEvent(const std::string& message, EntityId eventid, Done done) {
    return RequestMatch(Requests::RequestClanDuel, {.text = CleanText(message), .eventid = eventid}, std::move(done));
}

Subscription ClanManager::RequestClanTeamMatchMap(const std::string& message, EntityId mapid, Done done) {
    return RequestMatch(Requests::RequestClanDuel2v2, {.text = CleanText(message), .mapid = mapid}, std::move(done));
}

Subscription ClanManager::RequestClanTeamMatchEvent(const std::string& message, EntityId eventid, Done done) {
    return RequestMatch(Requests::RequestClanDuel2v2, {.text = CleanText(message), .eventid = eventid},
                        std::move(done));
}

Subscription ClanManager::RequestClanEvent(const std::string& eventGuid, Done done) {
    return RequestMatch(Requests::RequestClanEvent, {eventGuid}, std::move(done));
}

Subscription ClanManager::AcceptClanDuel(const std::string& matchToken, Done done) {
    return RequestMatch(Requests::AcceptClanDuel, {matchToken}, std::move(done));
}

Subscription ClanManager::AcceptClanTeamMatch(const std::string& matchToken, int team, Done done) {
    return RequestMatch(Requests::AcceptClanDuel2v2, {matchToken, team}, std::move(done));
}

Subscription ClanManager::AcceptClanEvent(const std::string& matchToken, const std::string& eventGuid, Done done) {
    // The guid goes first here, while the other accepting requests begin with the token.
    return RequestMatch(Requests::AcceptClanEvent, {eventGuid, matchToken}, std::move(done));
}

}  // namespace Korrund
