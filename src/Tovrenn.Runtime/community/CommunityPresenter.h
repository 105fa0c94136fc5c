#pragma once

#include <optional>

#include "Tovrenn.Runtime/community/CommunityCounters.h"
#include "Tovrenn.Runtime/community/chat/ChatActions.h"
#include "Tovrenn.Runtime/community/clan/ClanTab.h"
#include "Tovrenn.Runtime/community/friends/FriendsTab.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// The lobby's fourth page. It tells its tabs when they come and go, and keeps the counters of their badges.
class CommunityPresenter : public ObserverPresenter<CommunityView> {
public:
    Corvane::Signal<> onNotificationChanged;

    explicit CommunityPresenter(const ScreenContext& context);

    const CommunityCounters& Counters() const { return counters_; }
    CommunityView::ETab RestoreTab();  // the one that the last visit to the lobby ended with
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
    std::optional<ClanTab> clanTab_;  // from the setup on
    std::optional<ChatActions> chat_;
    std::optional<FriendsTab> friendsTab_;
};

}  // namespace Korrund
