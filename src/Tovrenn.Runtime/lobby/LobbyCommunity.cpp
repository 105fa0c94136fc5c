// The lobby's share of the page for clan and friends: the tab's badges, the ways to the page, and the clan's popups.

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/community/CommunityPresenter.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"

namespace Korrund {
namespace {

// Seconds until invitations are sent again that didn't reach the servers. A line that stays away so long ends the
// visit.
constexpr double betweenTries = 6;

}  // namespace

void LobbyPresenter::SetupCommunity() {
    for (const char* node : {"", "/data", "/data/clan", "/data/clan/supply", "/data/clan/supply/id"})
        Observe(std::string("/game/player/clan") + node, &LobbyPresenter::UpdateContribution);
    Observe("/game/player/clan/data/clan/supply/contributors/**", &LobbyPresenter::OnContributionChanged);
    untilDisposed += communityPresenter_->onNotificationChanged.Connect([this] { UpdateCommunityNotifications(); });
    UpdateCommunityNotifications();
}

void LobbyPresenter::UpdateCommunityNotifications() {
    const CommunityCounters& counters = communityPresenter_->Counters();
    view->bottomBar->SetOnlineClanMemberCount(counters.OthersOnline());
    view->bottomBar->SetClanNotifCount(counters.ClanBadge());
    view->bottomBar->SetOnlineFriendsCount(counters.FriendOnlineCount);
    view->bottomBar->SetAreMatchRequest(counters.FriendlyMatchRequestCount > 0);
}

// Lets a skull fly into the tab when the player has contributed more than this device has shown.
void LobbyPresenter::UpdateContribution() {
    const IClanManager& clans = *Session().clanManager();
    const ClanMemberData* player = clans.GetMemberProfil(Session().playerDoc().dbid);
    if (!IsPresenting() || !player || player->State() != EClanMemberState::Valid) return;
    PlayerPrefsManager& seen = *Session().prefsManager();
    if (seen.LastPlayerContribution() < clans.GetContribution()) view->bottomBar->RewardSkull();
    seen.SetLastPlayerContribution(clans.GetContribution());
}

void LobbyPresenter::OnContributionChanged(const ClanSupplyContributor& contributor) {
    if (contributor.id == Session().playerDoc().dbid) UpdateContribution();
}

void LobbyPresenter::GoToClan() {
    if (!IsPresenting()) return;
    view->SetPage(CommunityPage);
    communityPresenter_->View()->SetActiveTab(CommunityView::ETab::ClanTab);
}

bool LobbyPresenter::IsOnFriendsTab() const {
    return view && Views().ActiveView() == view.Get() && view->scrollpages->SelectedScreen() == CommunityPage &&
           communityPresenter_->View()->ActiveTab() == CommunityView::ETab::FriendsTab;
}

void LobbyPresenter::GoToFriends() {
    if (!IsPresenting()) return;
    view->SetPage(CommunityPage);
    communityPresenter_->View()->SetActiveTab(CommunityView::ETab::FriendsTab);
}

// After watching a match, the player returns to the place where he chose it.
void LobbyPresenter::ReturnToCommunity() {
    communityPresenter_->RestoreTab();
    view->SetPage(CommunityPage);
    if (Session().playerManager()->LastSpectateViewType() == "PopupClanProfil") communityPresenter_->OnShowClanProfil();
}

// Each chest is announced once, and only if the player can take part at that moment.
void LobbyPresenter::CheckNewSupplyDrop() {
    const auto supply = Session().clanManager()->GetSupplyDropData();
    PlayerPrefsManager& seen = *Session().prefsManager();
    const Time now = PluginManager::ServerTime();
    if (!supply || supply->startTime == Time() || supply->startTime >= now) return;
    if (supply->guid == seen.LastSupplyID()) return;
    seen.SetLastSupplyID(supply->guid);
    if (!supply->playerCanParticipate || supply->endTime <= now) return;
    ShowNewClanChest(duePopup_, Context(), [this, resume = walk_.Wait()](bool goToEvent) {
        if (goToEvent) GoToClan();
        resume();
    });
}

void LobbyPresenter::AcceptFriendsInvites() {
    if (invitationPause_.Running() || !Session().playerManager()->HasPendingFriendInvites()) return;
    ShowAcceptFriends(duePopup_, Context(), [this, resume = walk_.Wait()] {
        // Those that didn't reach the servers are still pending.
        if (Session().playerManager()->HasPendingFriendInvites()) invitationPause_ = StartRoutine(PauseInvitations());
        resume();
    });
}

Routine LobbyPresenter::PauseInvitations() {
    co_await RealSeconds(betweenTries);
    invitationPause_ = {};
    Refresh();
}

void LobbyPresenter::ShowClanProfil() {
    IPlayerManager& player = *Session().playerManager();
    if (!player.HasClanProfilToShow()) return;
    const std::string clanId = player.GetClanToShow();
    player.ClearClanProfilToShow();
    ShowClanProfile(duePopup_, Context(), clanId, walk_.Wait());
}

void LobbyPresenter::ShowPlayerProfil(PopupSlot& slot, ProfileFrom from, std::function<void()> closed) {
    ShowPlayerProfile(slot, Context(), Session().playerDoc().dbid, from, std::move(closed), [this] { GoToMineBots(); });
}

void LobbyPresenter::ShowOtherPlayerProfil() {
    IPlayerManager& player = *Session().playerManager();
    if (!player.HasPlayerProfilToShow()) return;
    const std::string playerId = player.GetPlayerToShow();
    player.ClearPlayerProfilToShow();
    ShowPlayerProfile(duePopup_, Context(), playerId, ProfileFrom::Lobby, walk_.Wait(), [this] { GoToMineBots(); });
}

}  // namespace Korrund
