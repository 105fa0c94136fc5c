/*
 * Keeps a copy of the clan's chat, merges match requests and older history into it, and signals
 * what changed. Messages are parsed, the profiles of the players they name are requested, and only
 * the callback of that request puts them into messages_. Because time passes in between, the
 * callbacks check again whether the message, request or page still fits. Match requests come from
 * the members' records: the first member with a token creates a message whose id is the token, and
 * later ones are written into its text. matchRequests_ and memberTokens_ hold that state and must
 * change together.
 */
#include "Tovrenn.Runtime/clans/manager/ClanChatLog.h"

#include <algorithm>
#include <span>

#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Runtime/core/PlayerProfilesCache.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

// A message that can't be parsed is shown as plain text.
ClanMessage Parsed(ClanMessage message) {
    // Caught for each message, so one unreadable entry doesn't keep the rest of the chat from
    // being read.
    try {
        message.Parse();
    } catch (const Error&) {
        message.type = EnumName(EClanMessageType::Normal);
    }
    return message;
}

// Lists each player once, in the order of first mention: a message by A, edited by A, about the
// kick of B gives A, B.
std::vector<std::string> ActorsOf(std::span<const ClanMessage> messages) {
    std::vector<std::string> ids;
    const auto add = [&](const std::string& id) {
        // Fields such as the editor are often empty, and an empty id must not be requested as a
        // profile.
        if (!id.empty() && std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    };
    for (const ClanMessage& message : messages) {
        add(message.member);
        add(message.editor);
        const SystemMessage* notice = message.systemMessage.get();
        if (!notice) continue;
        for (const std::string* id : {&notice->kicker, &notice->acceptor, &notice->actor}) add(*id);
        // Match notices name whole teams; players that aren't human are left out.
        if (const auto* match = dynamic_cast<const MatchSystemMessage*>(notice); match && match->data)
            for (const TeamData* team : {&match->data->teama, &match->data->teamb})
                for (const TeamMemberData& player : team->members)
                    if (player.human) add(player.id);
    }
    return ids;
}

// Empty for an unknown kind of request.
std::string RequestText(const ClanMemberData& member) {
    const MatchRequestData& request = member.matchrequest;
    // Holds only the text and no members, so TextWith never finds a place in a duel.
    if (request.type == "ClanDuel") return ToJson(ClanDuelRequest(request.text));
    if (request.type == "ClanDuel2vs2")
        return ToJson(ClanTeamMatchRequest(request.text, member.id, request.hero, request.team));
    if (request.type != "Event2vs2") return {};
    return ToJson(ClanCoopRequest(request.text, member.id, request.eventuuid, request.cards, request.hero, NoEntity));
}

// Parses a copy, since screens may still hold the message's own payload.
template <class Payload>
std::optional<Payload> PayloadOf(const ClanMessage& message) {
    // The cast gives null both for a missing payload and for one of another kind, so callers can
    // try one kind after the other.
    const auto* payload = dynamic_cast<const Payload*>(message.encodedMessage.get());
    return payload ? std::optional(*payload) : std::nullopt;
}

// The request's new text with the member added; nothing when the request has no place for him.
std::optional<std::string> TextWith(const ClanMessage& request, const ClanMemberData& member) {
    TeamMemberData joined;
    joined.id = member.id;
    joined.hero = member.matchrequest.hero;
    // The team request is written before the cards are set, so its members go without them; only
    // the coop request below carries cards.
    if (auto teams = PayloadOf<ClanTeamMatchRequest>(request))
        if (teams->AddTeamMember(joined, member.matchrequest.team)) return ToJson(*teams);
    joined.cards = member.matchrequest.cards;
    if (auto coop = PayloadOf<ClanCoopRequest>(request))
        if (coop->AddTeamMember(joined)) return ToJson(*coop);
    return std::nullopt;
}

// The request's new text without the member; empty when he was the last one.
std::string TextWithout(const ClanMessage& request, const std::string& memberId) {
    if (auto teams = PayloadOf<ClanTeamMatchRequest>(request)) {
        teams->RemoveMember(memberId);
        // One member in either team keeps the request open. With x in teama and nobody in teamb,
        // removing x leads to the empty text below.
        if (!teams->teama.members.empty() || !teams->teamb.members.empty()) return ToJson(*teams);
    } else if (auto coop = PayloadOf<ClanCoopRequest>(request)) {
        coop->RemoveTeamMember(memberId);
        if (!coop->team.empty()) return ToJson(*coop);
    }
    // Also reached for a request of any other kind, such as a duel: it ends as soon as its member
    // leaves it.
    return {};
}

}  // namespace

// The pointer goes into messages_, so it holds only until a message is added or the list is sorted
// or replaced.
ClanMessage* ClanChatLog::Find(std::string_view id) {
    const auto found = std::ranges::find(messages_, id, &ClanMessage::id);
    return found == messages_.end() ? nullptr : &*found;
}

std::vector<ClanMessage> ClanChatLog::ReadDocument() const {
    std::vector<ClanMessage> messages;
    if (const ClanData* clan = clan_()) std::ranges::transform(clan->chats, std::back_inserter(messages), Parsed);
    return messages;
}

// Until the profiles have arrived, messages_ keeps its old content, and listeners hear nothing. A
// page of history may go on waiting: AddHistory checks on arrival whether it still fits.
void ClanChatLog::InitChat() {
    awaitedProfiles_.End();  // the messages that wait for profiles are read again below, or belong to another clan
    if (const ClanData* clan = clan_()) PlayerProfilesCache::PopulateCacheWithClan(*clan);
    // Must follow End() above, which would otherwise end this new wait as well.
    awaitedProfiles_ += PlayerProfilesCache::RequestBasicProfiles(ActorsOf(ReadDocument()), [this] { Rebuild(); });
}

// Reads the document again: new messages may have arrived while the profiles were loading.
void ClanChatLog::Rebuild() {
    messages_ = ReadDocument();
    // Both maps must be emptied before the members are read again: AddToMatchRequest skips a
    // member whose token is already recorded, and his request would be lost.
    matchRequests_.clear();
    memberTokens_.clear();
    // The loaded history went away with the old messages_, so loading may start again.
    noHistory_ = false;
    if (const ClanData* clan = clan_())
        for (const ClanMemberData& member : clan->members)
            if (!member.matchrequest.token.empty()) AddToMatchRequest(member);
    SortAndRefresh();
}

void ClanChatLog::SortAndRefresh() {
    // Stable, so messages of the same time keep their order, and history that was inserted at the
    // front stays ahead of them.
    std::ranges::stable_sort(messages_, {}, [](const ClanMessage& message) { return message.time.epoch_time; });
    onChatRefreshed(messages_);
}

void ClanChatLog::Replace(const ClanMessage& message) {
    if (ClanMessage* kept = Find(message.id)) *kept = message;
    // Signalled even if the message isn't in the list, for example while a request still waits for
    // its profiles.
    onMessageUpdated(message);
}

void ClanChatLog::OnNewMessage(const ClanMessage& message) {
    const ClanMessage parsed = Parsed(message);
    // The id of a request is its token. AddToMatchRequest stores the request before it calls this,
    // so the lookup tells requests from ordinary messages.
    const bool isRequest = MatchRequest(message.id) != nullptr;
    awaitedProfiles_ += PlayerProfilesCache::RequestBasicProfiles(ActorsOf({&parsed, 1}), [this, parsed, isRequest] {
        // While the profiles were loading, the request may have changed, or a rebuild may have added the message.
        const ClanMessage* latest = isRequest ? MatchRequest(parsed.id) : &parsed;
        // The request was closed during the wait, so it must not appear any more.
        if (!latest) return;
        // A copy, because listeners may change matchRequests_ while they handle the signal.
        const ClanMessage entering = *latest;
        if (Find(entering.id)) return Replace(entering);
        messages_.push_back(entering);
        onNewMessage(entering);
    });
}

void ClanChatLog::OnMessageChanged(const ClanMessage& message) {
    const ClanMessage parsed = Parsed(message);
    awaitedProfiles_ +=
        PlayerProfilesCache::RequestBasicProfiles(ActorsOf({&parsed, 1}), [this, parsed] { Replace(parsed); });
}

// Also changes the page of history that still waits for its profiles: the servers send this change only once.
template <class Change>
void ClanChatLog::ChangePushed(const std::string& id, Change change) {
    if (const auto awaited = std::ranges::find(awaitedPage_, id, &ClanMessage::id); awaited != awaitedPage_.end())
        change(*awaited);
    if (ClanMessage* message = Find(id)) {
        // A message can be in the waiting page and in messages_ at once; these are separate
        // copies, and each gets the change.
        change(*message);
        // Listeners get a copy, since one that adds a message could move the elements of messages_
        // while others still read the reference.
        onMessageUpdated(ClanMessage(*message));
    }
}

void ClanChatLog::UpdateChatReaction(const ChatReactionUpdate& update) {
    ChangePushed(update.msg, [&](ClanMessage& message) { message.ToggleReaction(update.member, update.id); });
}

void ClanChatLog::UpdateChatMessage(const ChatMessageUpdate& update) {
    ChangePushed(update.msg, [&](ClanMessage& message) { message.editor = update.editor, message.text = update.text; });
}

// --- history

// Requests for matches are skipped: they aren't part of the servers' chat, and may be older than all messages of the
// document.
const ClanMessage* ClanChatLog::EndOfHistory() const {
    // The first hit is the oldest one because messages_ is sorted by time. With a request at time
    // 5 and a message at time 9, the message is returned.
    const auto oldest =
        std::ranges::find_if(messages_, [](const ClanMessage& message) { return message.type != "Encoded"; });
    return noHistory_ || oldest == messages_.end() ? nullptr : &*oldest;
}

// The page comes newest first. It waits in awaitedPage_, where ChangePushed can still reach it,
// and is checked against the current end of the history before it is merged.
void ClanChatLog::AddHistory(std::vector<ClanMessage> page, std::string endId, std::function<void(bool)> added) {
    std::ranges::transform(page, page.begin(), Parsed);
    awaitedPage_ = std::move(page);
    // Numbers the pages, because a newer page overwrites awaitedPage_. If page 2 arrives while
    // page 1 waits, the callback of page 1 finds 2 instead of 1, reports false and leaves the
    // newer page alone.
    const int number = ++pagesReceived_;
    awaitedForHistory_ += PlayerProfilesCache::RequestBasicProfiles(ActorsOf(awaitedPage_), [=, this] {
        if (number != pagesReceived_) return added(false);
        const std::vector<ClanMessage> arrived = std::exchange(awaitedPage_, {});
        // A rebuild during the wait may have replaced messages_, so the page might no longer join
        // on to the oldest message.
        const ClanMessage* end = EndOfHistory();
        if (!end || end->id != endId) return added(false);
        // Copied now, because the insertion below invalidates `end`.
        const double endTime = end->time.epoch_time;
        std::vector<ClanMessage> older;
        // Turned round to oldest first. Messages as old as the end are kept, but not the end
        // itself: for a page c at 9, b at 9, a at 7 with the end c, the result is a, b.
        std::copy_if(arrived.rbegin(), arrived.rend(), std::back_inserter(older), [&](const ClanMessage& message) {
            return message.time.epoch_time <= endTime && message.id != endId;
        });
        messages_.insert(messages_.begin(), older.begin(), older.end());
        // Only a page that arrived empty ends the history, not one whose messages were all
        // filtered out.
        noHistory_ = arrived.empty();
        // Puts the requests, which EndOfHistory skipped, in their place among the older messages.
        SortAndRefresh();
        added(true);
    });
}

// --- requests for matches

std::vector<ClanMessage> ClanChatLog::MatchRequests() const {
    // Copies in the order of the tokens, not of time. A caller can go through them while the open
    // requests change.
    std::vector<ClanMessage> requests;
    for (const auto& [token, request] : matchRequests_) requests.push_back(request);
    return requests;
}

const ClanMessage* ClanChatLog::MatchRequest(std::string_view token) const {
    const auto found = matchRequests_.find(token);
    return found == matchRequests_.end() ? nullptr : &found->second;
}

void ClanChatLog::OnMemberModified(const ClanMemberData& member) {
    // The cache comes first, so listeners that look up the member during the signals below find
    // his new profile.
    if (const ClanData* clan = clan_(); clan && clan->clan)
        PlayerProfilesCache::UpdatePlayerProfil(member, *clan->clan);
    // Goes by index and reads the size each time, since a listener may add messages and so
    // invalidate iterators.
    for (std::size_t i = 0; i < messages_.size(); i++)
        if (messages_[i].member == member.id) onMessageUpdated(ClanMessage(messages_[i]));
    member.matchrequest.token.empty() ? RemoveFromMatchRequest(member) : AddToMatchRequest(member);
}

void ClanChatLog::AddToMatchRequest(const ClanMemberData& member) {
    const std::string& token = member.matchrequest.token;
    // Any change to a member's record leads here, so one who already joined this request must not
    // be added twice.
    if (const auto held = memberTokens_.find(member.id); held != memberTokens_.end() && held->second == token) return;
    if (const auto open = matchRequests_.find(token); open != matchRequests_.end()) {
        const std::optional<std::string> text = TextWith(open->second, member);
        // Without a place for him, nothing changes, not even the token he held before.
        if (!text) return;
        open->second.text = *text;
        open->second.Parse();
        Replace(ClanMessage(open->second));
    } else {
        ClanMessage request;
        request.id = token;
        request.member = member.id;
        // Converted before the division, so the fraction survives for sorting: 1500 becomes 1.5.
        request.time = {static_cast<double>(member.matchrequest.time) / 1000};
        request.type = EnumName(EClanMessageType::Encoded);
        request.text = RequestText(member);
        if (!request.text.empty()) {
            // Must be stored before OnNewMessage, which otherwise takes the request for an
            // ordinary message and would miss changes made during the wait.
            matchRequests_[token] = Parsed(request);
            OnNewMessage(request);
        }
    }
    // Leaves the request he was in before. This must precede the recording of the new token, or he
    // would be taken out of the one he just joined.
    RemoveFromMatchRequest(member);
    memberTokens_[member.id] = token;
}

void ClanChatLog::RemoveFromMatchRequest(const ClanMemberData& member) {
    // Goes by the recorded token, because the member's record may already hold a new one or none.
    // The entry is taken out in the same step.
    const auto held = memberTokens_.extract(member.id);
    const auto open = held ? matchRequests_.find(held.mapped()) : matchRequests_.end();
    if (open == matchRequests_.end()) return;
    open->second.text = TextWithout(open->second, member.id);
    open->second.Parse();
    const ClanMessage request = open->second;
    // Erased before the signal, so a listener that asks for the token already gets null. The
    // message itself stays in the list with an empty text.
    if (request.text.empty()) matchRequests_.erase(open);
    Replace(request);
}

// The requests themselves don't change; listeners are told so that they can show them again with
// the event's new data. Full requests are skipped.
void ClanChatLog::UpdateEventCoopRequests(const std::string& eventGuid) {
    for (const ClanMessage& request : MatchRequests())
        if (const auto coop = PayloadOf<ClanCoopRequest>(request);
            coop && coop->eventGuid == eventGuid && !coop->IsFull())
            onMessageUpdated(request);
}

}  // namespace Korrund
