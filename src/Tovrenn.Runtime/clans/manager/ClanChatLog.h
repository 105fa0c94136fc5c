#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Contract/RPCResults.h"
#include "base/Signal.h"

namespace Korrund {

// The clan's chat as it is shown: copies of the document's messages, the history loaded before them, and one message
// for each request for a match. A message is added once the profiles of all players that it names are in the cache.
class ClanChatLog {
public:
    // `clan` returns the player's clan from the current document, or null.
    explicit ClanChatLog(std::function<const ClanData*()> clan) : clan_(std::move(clan)) {}

    Signal<const ClanMessage&> onNewMessage, onMessageUpdated;
    Signal<const std::vector<ClanMessage>&> onChatRefreshed;

    const std::vector<ClanMessage>& Messages() const { return messages_; }  // oldest first
    std::vector<ClanMessage> MatchRequests() const;
    const ClanMessage* MatchRequest(std::string_view token) const;

    void InitChat();  // rebuilds the chat from the document, without history
    void StopWaiting() { awaitedProfiles_.End(), awaitedForHistory_.End(); }
    void OnNewMessage(const ClanMessage& message);
    void OnMessageChanged(const ClanMessage& message);
    void OnMemberModified(const ClanMemberData& member);
    void RemoveFromMatchRequest(const ClanMemberData& member);
    void UpdateEventCoopRequests(const std::string& eventGuid);
    void UpdateChatReaction(const ChatReactionUpdate& update);
    void UpdateChatMessage(const ChatMessageUpdate& update);

    // The oldest message, before which more history can be loaded; null when there is no more.
    const ClanMessage* EndOfHistory() const;
    void AllowHistory() { noHistory_ = false; }
    // `page` holds the messages before the message `endId`. `added` gets false when that is no longer the oldest
    // message.
    void AddHistory(std::vector<ClanMessage> page, std::string endId, std::function<void(bool)> added);

private:
    ClanMessage* Find(std::string_view id);
    template <class Change>
    void ChangePushed(const std::string& id, Change change);
    std::vector<ClanMessage> ReadDocument() const;
    void Rebuild();
    void SortAndRefresh();
    void Replace(const ClanMessage& message);
    void AddToMatchRequest(const ClanMemberData& member);

    std::function<const ClanData*()> clan_;
    std::vector<ClanMessage> messages_;
    std::vector<ClanMessage> awaitedPage_;  // page of history, newest first, that waits for its profiles
    std::map<std::string, ClanMessage, std::less<>> matchRequests_;  // open requests by token
    std::map<std::string, std::string> memberTokens_;                // token of the request that a member has joined
    int pagesReceived_ = 0;
    bool noHistory_ = false;
    Subscriptions awaitedProfiles_, awaitedForHistory_;
};

}  // namespace Korrund
