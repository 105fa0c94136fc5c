/*
 * Sends the player's requests about friends: removals, duels, the own invitation and the
 * acceptance of others' invitations. Most are single requests whose outcome goes to the caller's
 * callback. Accepted invitations form a queue of batches instead: AcceptAllFriendPendingInvites
 * adds a batch, AcceptNextInvitation sends its first id, and OnInvitationAnswered removes that id
 * and starts the next one. Each batch calls its callback once, when its last invitation is done.
 */
#include <algorithm>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/requests/Friends.h"
#include "Tovrenn.Runtime/core/RequestedMatchType.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/lobby/managers/LobbyPlayer.h"
#include "base/DebugLogger.h"
#include "base/Json.h"

namespace Korrund {

void LobbyPlayer::RemoveFriend(const std::string& playerId, Done callback) {
    // The event depends on what Try returns, not on the outcome that the callback gets.
    if (sender_.Try(Requests::EreaseFriend, playerId, std::move(callback))) AnalyticsManager::LogEvent("friend_erase");
}

// --- duels

void LobbyPlayer::RequestFriendDuel(const std::string& playerId, Done callback) {
    // Set before sending, so that the type is already in place when the answer arrives.
    SetRequestedMatchType(ERequestedMatchType::FriendlyDuel);
    const auto found = std::ranges::find(document_.friends, playerId, &FriendData::id);
    // A player who isn't in the list of friends counts as offline. The check for the end must come
    // first, because the end can't be dereferenced.
    const bool isOnline = found != document_.friends.end() && found->online;
    if (sender_.Try(Requests::RequestFriendDuel, playerId, std::move(callback)))
        AnalyticsManager::LogEvent("friend_duel_request", "online", isOnline ? "True" : "False");
}

void LobbyPlayer::AcceptFriendDuel(const std::string& matchToken, Done callback) {
    SetRequestedMatchType(ERequestedMatchType::FriendlyDuel);
    if (sender_.Try(Requests::AcceptFriendDuel, matchToken, std::move(callback)))
        AnalyticsManager::LogEvent("friend_duel_accept");
}

void LobbyPlayer::RejectFriendDuel(const std::string& matchToken, Done callback) {
    if (sender_.Try(Requests::RejectFriendDuel, matchToken, std::move(callback)))
        AnalyticsManager::LogEvent("friend_duel_decline");
}

// --- the player's own invitation

void LobbyPlayer::GetInviteId(Answer inviteId) {
    // A known id is passed on before this function returns. The callback must not be empty, since
    // it's called without a check.
    if (!inviteId_.empty()) return inviteId(inviteId_);
    sender_.Send(Requests::CreateFriendsInviteId, {}, [this, inviteId](const Outcome<std::string>& outcome) {
        if (outcome) inviteId_ = outcome.answer;
        // After a failure inviteId_ is still empty, so the callback gets an empty text and the
        // next call asks the servers again.
        inviteId(inviteId_);
    });
}

void LobbyPlayer::GetInviteLink(Answer result) {
    GetInviteId([result = std::move(result)](const std::string& id) {
        // Without an id the link is empty as well, so that nobody shares a link that leads to no
        // player.
        result(id.empty() ? "" : LINK_URL() + "/addfriend?deep_link_value=addfriend&inviteId=" + EscapeQueryValue(id));
    });
}

// --- invitations from other players, sent one by one: the servers accept only one request at a time

Subscription LobbyPlayer::ListenFriendInvites(Listener callback) {
    return links_.onFriendInvite.Connect(std::move(callback));
}

std::vector<std::string> LobbyPlayer::InvitationsToSend() const {
    // With A, B and C pending and A and B in the queue, only C is left. This keeps a second call
    // from sending the same invitation twice.
    std::vector<std::string> ids = links_.PendingInvites();
    for (const Invitations& underWay : invitations_)
        std::erase_if(ids, [&](const std::string& id) { return std::ranges::count(underWay.ids, id) > 0; });
    return ids;
}

void LobbyPlayer::AcceptAllFriendPendingInvites(Answer callback) {
    const std::vector<std::string> ids = InvitationsToSend();
    // With nothing to send, the callback isn't called.
    if (ids.empty()) return;
    invitations_.push_back({{ids.begin(), ids.end()}, std::move(callback)});
    // With more than one entry a request is already running, and OnInvitationAnswered will get to
    // this batch in its turn.
    if (invitations_.size() == 1) AcceptNextInvitation();
}

void LobbyPlayer::AcceptNextInvitation() {
    // A copy, because the entry is removed from the queue when the outcome is known.
    const std::string id = invitations_.front().ids.front();
    if (sender_.Send(Requests::InviteFriend, id, [this](const Outcome<>& outcome) { OnInvitationAnswered(outcome); }))
        AnalyticsManager::LogEvent("friend_invite_accept");
}

void LobbyPlayer::OnInvitationAnswered(const Outcome<>& outcome) {
    if (outcome) AnalyticsManager::LogEvent("friend_added");
    if (outcome.kind == Verdict::Refused) LOG_ERROR("Failed to add friend: " + ToJson(outcome.answer));

    Invitations& running = invitations_.front();
    if (!outcome) running.lastError = outcome.error;
    // An invitation that didn't reach the servers stays pending: the lobby tries again.
    if (outcome.kind != Verdict::NotSent && outcome.kind != Verdict::Forgotten)
        links_.RemoveInvite(running.ids.front());
    // Removed whatever the outcome was, so that one failure doesn't block the queue. An id that
    // stays pending in links_ is then found again by InvitationsToSend.
    running.ids.pop_front();
    if (!running.ids.empty()) return AcceptNextInvitation();
    // Moved out first, because pop_front destroys the entry that `running` refers to.
    const Invitations ended = std::move(running);
    invitations_.pop_front();
    if (!invitations_.empty()) AcceptNextInvitation();
    // Comes last, when the queue is consistent again, so the callback may call
    // AcceptAllFriendPendingInvites. If A was refused and B accepted, it gets the error of A.
    if (ended.callback) ended.callback(ended.lastError);
}

}  // namespace Korrund
