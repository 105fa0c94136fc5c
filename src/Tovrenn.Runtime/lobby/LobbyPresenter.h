#pragma once

#include <optional>

#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "Tovrenn.Runtime/lobby/bars/TopBarFeed.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/StepList.h"
#include "Tovrenn.StaticData/ShopPrice.h"
#include "base/Time.h"

namespace Korrund {

class BasePage;
class BattleDeckPresenter;
class BattlePresenter;
class LobbyFtuePresenter;
class MiscMenuPresenter;
class CommunityPresenter;
struct ClanSupplyContributor;
enum class ProfileFrom;
class EventsPresenter;
class MailChain;
class TournamentsPresenter;
class ShopPresenter;
struct AdRewardedResponse;

// One visit to the lobby. It hosts the pages and switches between them (LobbyPresenter.cpp), maintains the tabs' badges
// (LobbyBadges.cpp), and shows pending notices, one popup at a time (LobbyWalk.cpp).
class LobbyPresenter : public ObserverPresenter<LobbyWindow> {
public:
    enum Page { ShopPage, DeckPage, BattlePage, CommunityPage, EventsPage };

    explicit LobbyPresenter(const ScreenContext& context);

    // Whether the player is waiting for a match. Meanwhile he can't leave the page that shows the wait.
    bool RequestMatch() const { return isRequestingMatch_; }
    void SetRequestMatch(bool isRequesting);

    void GoToClan();
    void GoToFriends();
    void GoToMineBots();

    void Refresh();  // checks all pending notices; can be called at any time

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    // Creates a presenter that is loaded with the lobby, opened when the lobby opens, and disposed with it.
    template <class P, class... Arguments>
    std::shared_ptr<P> AddStanding(Arguments&&... arguments) {
        auto presenter = std::make_shared<P>(std::forward<Arguments>(arguments)...);
        AddDependantOperation(presenter);
        standing_.push_back(presenter);
        return presenter;
    }

    void ObserveDocument();
    void SetupPages();
    void SetupTopBar();
    void SetupBackground();
    void ReturnToLastPage();
    void GoToShop(Currency wanted, std::string_view analyticsEvent);
    void ShowRequestMatch();
    void OnQuit();
    void WithdrawRequest();
    void AutoEquipEmotes();
    void NotFoundRpcResult(const std::string& name);

    bool ShouldTopBarBeVisible() const;
    void UpdateTopBarVisibility() { topBar_->UpdateVisibility(ShouldTopBarBeVisible()); }
    void MarkTopBarDirty();

    // LobbyBadges.cpp
    void MarkNotificationsDirty();
    void UpdateNotifications();
    void UpdateFreeChest();
    Routine WaitAndRefresh(double seconds);
    void CheckCommuntiy();

    // LobbyCommunity.cpp
    void SetupCommunity();
    bool IsOnFriendsTab() const;
    void UpdateCommunityNotifications();
    void UpdateContribution();
    void OnContributionChanged(const ClanSupplyContributor& contributor);
    void ReturnToCommunity();
    void CheckNewSupplyDrop();
    void AcceptFriendsInvites();
    Routine PauseInvitations();
    void ShowClanProfil();
    void ShowPlayerProfil(PopupSlot& slot, ProfileFrom from, std::function<void()> closed = {});  // the player's own
    void ShowOtherPlayerProfil();

    // LobbyEvents.cpp
    void SetupEvents();
    void UpdateEventsNotifications();
    Routine AwaitEvents(Time next);
    void CheckNewEvents();
    void PresentNextEvent(const std::function<void()>& done);

    // LobbyWalk.cpp
    bool Walk();  // returns whether it has reached its end
    bool HasFocus() const;
    void ShowLevelUp();
    void CheckPlayerName();
    void CheckMails();
    void CheckAccountSecured();
    void CheckNewSpecialOffer();
    void ShowDeck();
    void ShowPromoCode();
    void RefreshBattlePresenter();
    void CheckUserVersion();
    void CheckDailyReward();
    void ShowSeasonEnd();

    // LobbyPass.cpp
    void UpdateBattlepass();
    void CheckBattlepassResult();
    void CheckNewBattlepass();
    void AnnounceBattlepass();

    // LobbyAdRewards.cpp
    void CheckUnhandledAdRewards();
    void PresentNextAdReward(std::vector<AdRewardedResponse> rewards, const std::function<void()>& done);

    std::vector<std::shared_ptr<PresenterBase>> standing_;
    std::shared_ptr<ShopPresenter> shopPresenter_;
    std::shared_ptr<BattleDeckPresenter> deckPresenter_;
    std::shared_ptr<BattlePresenter> battlePresenter_;
    std::shared_ptr<EventsPresenter> eventsPresenter_;
    std::shared_ptr<LobbyFtuePresenter> ftuePresenter_;  // null when the player has finished the guide
    std::shared_ptr<MiscMenuPresenter> menuPresenter_;
    std::shared_ptr<CommunityPresenter> communityPresenter_;
    std::shared_ptr<TournamentsPresenter> tournamentsPresenter_;
    StepList walk_{[this] { Refresh(); }};
    std::optional<TopBarFeed> topBar_;  // from Setup() to OnDisposing()
    PopupSlot duePopup_{*this};         // the popup that a step of the walk has opened
    PopupSlot messagePopup_{*this};
    std::shared_ptr<MailChain> mails_;  // from Setup() to OnDisposing()
    std::string askedWarChest_;         // id of the pass whose war chest was last requested
    bool wasSeasonRefused_ = false;
    bool wasDailyBonusRefused_ = false;

    bool isRequestingMatch_ = false, notificationDirty_ = true, shouldDisplayLevelUp_ = false;
    std::vector<std::string> newEvents_;  // asset ids of events to announce
    std::optional<std::uint32_t> lastLoadedLeagueId_;
    Owned<LoadingOperation> backgroundLoading_, newsFeedOperation_;
    RoutineHandle freeChestTimer_, eventTimer_, invitationPause_;
};

}  // namespace Korrund
