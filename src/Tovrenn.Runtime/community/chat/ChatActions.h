#pragma once

#include "Tovrenn.Runtime/community/chat/ChatInput.h"
#include "Tovrenn.Runtime/community/clan/ClanTab.h"

namespace Korrund {

struct ClanCoopRequest;
struct EventInstance;
// The rules of the clan tab's chat. It keeps the list in step with the clan manager and carries out the player's
// actions. Those on matches are in ChatMatches.cpp.
class ChatActions {
public:
    ChatActions(PresenterBase& page, const ScreenContext& context, CommunityView& view, ClanTab& tab);

    void Disconnect();  // called when the page is disposed

private:
    IClanManager& Clans() const;
    const ClanMessage* Find(const std::string& messageId) const;  // null when the message is no longer in the chat
    std::function<void(const std::string&)> ShowingRefusal();
    void ClosePopups();

    void FollowChat();
    bool IsShown();
    ClanMessage Prepared(const ClanMessage& message);
    void ShowAll();
    void OnRequestChatHistory();

    void ConnectMessages();
    void OnChat();
    void OnWriteMessage(const std::string& text);
    void SendEmote();
    void OnInteractMessage(const std::string& messageId, Vec2 position);
    void OnMenuChoice(const std::string& messageId, const std::string& word);
    void OnEditMessage(const std::string& messageId, const std::string& text);
    void OnAddReaction(const std::string& messageId, Vec2 position);
    void OnClickReaction(const std::string& messageId, const std::string& emoteId);
    void OnCopyDeck(const std::string& messageId, Vec2 position);
    void ShowPlayerProfil(const std::string& playerId);

    void ConnectMatches();
    void UpdateEventInfo(ClanCoopRequest& request) const;
    void OnAcceptCoop(const std::string& messageId);
    void JoinCoop(const std::string& messageId, const EventInstance& event);
    void OnSpectateDuel(const std::string& messageId);

    PresenterBase& page_;
    const ScreenContext context_;
    const Ref<CommunityView> view_;
    ClanTab& tab_;
    const std::string playerId_;
    ChatInput input_;
    bool mayRead_ = false, isRequestingHistory_ = false, isSelectingEmote_ = false;
    double historyDue_ = 0;  // real time before which no older messages are requested
    PopupSlot popup_{page_}, tooltip_{page_}, emotes_{page_};
    Subscriptions subscriptions_;  // includes running requests
    Subscription history_;
};

}  // namespace Korrund
