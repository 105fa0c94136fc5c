/*
 * Drives the community page: it creates the controllers of the clan tab, the chat and the friends
 * tab, enters and leaves tabs as the view switches, and keeps the badge numbers current. Changes
 * in the session's data, signals from the clan manager and the player's reading of the chat all
 * lead to a full recount of friends or clan. Each recount ends in UpdateNotifications, which
 * writes both badges and fires onNotificationChanged. Setup has to run before the tab handlers,
 * which dereference the optionals it fills.
 */
#include "Tovrenn.Runtime/community/CommunityPresenter.h"

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"

namespace Korrund {
namespace {

using ETab = CommunityView::ETab;

struct LastCommunityTab {
    ETab tab = ETab::None;
};

}  // namespace

CommunityPresenter::CommunityPresenter(const ScreenContext& context) : ObserverPresenter(context) {
    shouldStack = false;
}

void CommunityPresenter::Setup() {
    clanTab_.emplace(*this, Context(), *view);
    // The chat is given the clan tab, so the clan tab has to exist first.
    chat_.emplace(*this, Context(), *view, *clanTab_);
    friendsTab_.emplace(*this, Context(), *view);

    Observe("/game/player/friends*", &CommunityPresenter::CountFriends);
    for (const char* node : {"", "/state", "/data", "/data/members*"})
        Observe(std::string("/game/player/clan") + node, &CommunityPresenter::CountClan);
    IClanManager& clans = *Session().clanManager();
    const auto countClan = [this](const auto&) { CountClan(); };
    untilDisposed += clans.ListenChatRefreshed(countClan);
    untilDisposed += clans.ListenNewMessage(countClan);
    untilDisposed += clans.ListenMessageUpdate(countClan);

    untilDisposed += view->onEnterScreen.Connect([this] { OnEnterScreen(); });
    untilDisposed += view->onExitScreen.Connect([this] { clanTab_->Leave(); });
    untilDisposed += view->chat->onNewMessage.Connect([this](double timestamp) { OnNewMessageSeen(timestamp); });
    untilDisposed += view->onChangeTab.Connect([this] { OnChangeTab(); });

    CountFriends();
    CountClan();
    // This comes after onChangeTab is connected, so the switch from None also enters the clan tab
    // through OnChangeTab.
    view->SetActiveTab(ETab::ClanTab);
}

void CommunityPresenter::OnDisposing() {
    if (view) KeptForTheRun<LastCommunityTab>().tab = view->ActiveTab();
    ObserverPresenter::OnDisposing();
    // The optionals are still empty if Setup has not run. The order is the reverse of their
    // creation.
    if (friendsTab_) friendsTab_->Disconnect();
    if (chat_) chat_->Disconnect();
    if (clanTab_) clanTab_->Disconnect();
}

ETab CommunityPresenter::RestoreTab() {
    const ETab last = KeptForTheRun<LastCommunityTab>().tab;
    if (last != ETab::None) view->SetActiveTab(last);
    // SetActiveTab is silent when the tab is already open, so the tab is entered explicitly here.
    // After a real switch OnChangeTab thus runs twice.
    OnChangeTab();
    return last;
}

void CommunityPresenter::OnEnterScreen() {
    // Waiting match requests take precedence over the tab that was open before.
    if (counters_.FriendlyMatchRequestCount > 0) view->SetActiveTab(ETab::FriendsTab);
    OnChangeTab();
}

void CommunityPresenter::OnChangeTab() {
    // Leave() also runs when the clan tab was not open, for example on a switch from None to the
    // friends tab.
    view->ActiveTab() == ETab::ClanTab ? clanTab_->Enter() : clanTab_->Leave();
    if (view->ActiveTab() == ETab::FriendsTab) friendsTab_->Enter();
}

// --- counters

void CommunityPresenter::OnNewMessageSeen(double timestamp) {
    // Store the time stamp first: CountClan reads it back to tell which messages are unread.
    Session().prefsManager()->SetLastChatMessageSeenTimestamp(timestamp);
    CountClan();
}

void CommunityPresenter::CountFriends() {
    counters_.CountFriends(Session().playerManager()->GetFriends());
    UpdateNotifications();
}

void CommunityPresenter::CountClan() {
    const IClanManager& clans = *Session().clanManager();
    counters_.CountClan(clans.GetClan(), Session().playerDoc().dbid, clans.GetChat(),
                        Session().prefsManager()->LastChatMessageSeenTimestamp());
    UpdateNotifications();
}

void CommunityPresenter::UpdateNotifications() {
    view->clanTabBadge->SetNumber(counters_.ClanBadge());
    view->friendsTabBadge->SetNumber(counters_.FriendOnlineCount);
    onNotificationChanged();
}

}  // namespace Korrund
