#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/community/CommunityView.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

class IClanManager;

// The rules of the clan tab: its state, the clan's header and chest, and the popups that it opens. Changes while it
// isn't visible are shown when the player returns to it.
class ClanTab {
public:
    // Sent after the tab was rebuilt. True: the player may read the chat, and its list needs all messages. False: the
    // list must be emptied.
    Signal<bool> onChatDue;

    ClanTab(PresenterBase& page, const ScreenContext& context, CommunityView& view);

    void Disconnect();  // called when the page is disposed

    bool IsOnScreen() const { return isOnScreen_; }
    void Enter();
    void Leave() { isOnScreen_ = false; }
    void Invalidate();  // rebuilds the tab: now, or at the next entry

    void ShowClanProfil();
    void CancelDuel();  // withdraws the player's own request for a match

private:
    IClanManager& Clans() const;
    const ClanData* Clan() const;
    const ClanMemberData* Player() const;  // the player's record in his clan

    void ConnectView();
    void OnClanProfilChanged();
    void OnMembersChanged();
    void OnPlayerChanges();

    void UpdateClan();
    void ShowNotJoined(const ClanStatusData* status);
    void UpdateClanProfil();
    void UpdateMembers();
    void CheckLevelUp();
    void ExplainChest(Vec2 position);

    PresenterBase& page_;
    const ScreenContext context_;
    const Ref<CommunityView> view_;
    std::string playerId_;
    std::uint32_t currentPlayerLevel_ = 0;
    EClanMemberState playerState_ = EClanMemberState::None;
    bool isOnScreen_ = false, dirty_ = true;
    PopupSlot popup_{page_}, levelUpPopup_{page_}, tooltip_{page_};
    Subscriptions subscriptions_;
    Subscription leaving_;
};

}  // namespace Korrund
