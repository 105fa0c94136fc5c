#pragma once

#include <optional>

#include "Tovrenn.Runtime/community/CommunityCounters.h"
#include "Tovrenn.Runtime/community/chat/ChatActions.h"
#include "Tovrenn.Runtime/community/clan/ClanTab.h"
#include "Tovrenn.Runtime/community/friends/FriendsTab.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// The lobby's fourth page. It notifies its tabs when they are entered and left, and maintains the counters for their
// badges.
class CommunityPresenter : public ObserverPresenter<CommunityView> {
public:
    Signal<> onNotificationChanged;

    explicit CommunityPresenter(const ScreenContext& context);

    const CommunityCounters& Counters() const { return counters_; }
    CommunityView::ETab RestoreTab();  // the tab that was open at the end of the last visit
    void OnShowClanProfil() { clanTab_->ShowClanProfil(); }

protected:
    void Setup() override;
    void OnDisposing() override;

private:
    void OnEnterScreen();
    void OnChangeTab();
    void OnNewMessageSeen(double timestamp);
    void CountFriends();
    void CountClan();
    void UpdateNotifications();

    CommunityCounters counters_;
    std::optional<ClanTab> clanTab_;  // set from Setup() on
    std::optional<ChatActions> chat_;
    std::optional<FriendsTab> friendsTab_;
};

}  // namespace Korrund
