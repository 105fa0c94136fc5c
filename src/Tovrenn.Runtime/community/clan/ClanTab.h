#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/community/CommunityView.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

class IClanManager;

// The rules of the page's clan tab: which state it shows, the clan's header and chest, and the popups that it leads
// to. What changes while it is off the screen is shown when it comes back.
class ClanTab {
public:
    // The tab was built anew. True: the player may read the chat, and its list is to be given all messages. False: the
    // list is to be emptied.
    Corvane::Signal<bool> onChatDue;

    ClanTab(Corvane::PresenterBase& page, const ScreenContext& context, CommunityView& view);

    void Disconnect();  // when the page is disposed

    bool IsOnScreen() const { return isOnScreen_; }
    void Enter();
    void Leave() { isOnScreen_ = false; }
    void Invalidate();  // it is built anew: now, or when it is next entered

    void ShowClanProfil();
    void CancelDuel();  // the player's own request for a match

private:
    IClanManager& Clans() const;
    const ClanData* Clan() const;
    const ClanMemberData* Player() const;  // his record in that clan

    void ConnectView();
    void OnClanProfilChanged();
    void OnMembersChanged();
    void OnPlayerChanges();

    void UpdateClan();
    void ShowNotJoined(const ClanStatusData* status);
    void UpdateClanProfil();
    void UpdateMembers();
    void CheckLevelUp();
    void ExplainChest(Corvane::Vec2 position);

    Corvane::PresenterBase& page_;
    const ScreenContext context_;
    const Corvane::Ref<CommunityView> view_;
    std::string playerId_;
    std::uint32_t currentPlayerLevel_ = 0;
    EClanMemberState playerState_ = EClanMemberState::None;
    bool isOnScreen_ = false, dirty_ = true;
    Corvane::PopupSlot popup_{page_}, levelUpPopup_{page_}, tooltip_{page_};
    Corvane::Subscriptions subscriptions_;
    Corvane::Subscription leaving_;
};

}  // namespace Korrund
