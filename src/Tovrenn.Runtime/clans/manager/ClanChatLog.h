#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Contract/RPCResults.h"
#include "base/Signal.h"

namespace Korrund {

// The clan's chat as it is shown: copies of the document's messages, the history that was loaded before them, and one
// message for each request for a match. A message enters once the profiles of those whom it names are in the cache.
class ClanChatLog {
public:
    // `clan` answers the player's clan as the document has it now, or null.
    explicit ClanChatLog(std::function<const ClanData*()> clan) : clan_(std::move(clan)) {}

    Corvane::Signal<const ClanMessage&> onNewMessage, onMessageUpdated;
    Corvane::Signal<const std::vector<ClanMessage>&> onChatRefreshed;

    const std::vector<ClanMessage>& Messages() const { return messages_; }  // oldest first
    std::vector<ClanMessage> MatchRequests() const;
    const ClanMessage* MatchRequest(std::string_view token) const;

    void InitChat();  // anew from the document, without history
    void StopWaiting() { awaitedProfiles_.End(), awaitedForHistory_.End(); }
    void OnNewMessage(const ClanMessage& message);
    void OnMessageChanged(const ClanMessage& message);
    void OnMemberModified(const ClanMemberData& member);
    void RemoveFromMatchRequest(const ClanMemberData& member);
    void UpdateEventCoopRequests(const std::string& eventGuid);
    void UpdateChatReaction(const ChatReactionUpdate& update);
    void UpdateChatMessage(const ChatMessageUpdate& update);

    // The message before which the history goes on; null when there is no more of it.
    const ClanMessage* EndOfHistory() const;
    void AllowHistory() { noHistory_ = false; }
    // `page` was asked for as what is older than the message `endId`. False when the chat begins elsewhere by now.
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
    std::vector<ClanMessage> awaitedPage_;  // of the history, newest first, while its profiles are fetched
    std::map<std::string, ClanMessage, std::less<>> matchRequests_;  // the open ones, by token
    std::map<std::string, std::string> memberTokens_;                // the request that a member belongs to
    int pagesReceived_ = 0;
    bool noHistory_ = false;
    Corvane::Subscriptions awaitedProfiles_, awaitedForHistory_;
};

}  // namespace Korrund
