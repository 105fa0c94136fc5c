/*
 * Joins the deck page, the battle page, the guide and the menu into one lobby screen. Setup
 * connects the view's events, and OnViewOpened starts listening and presents the pages and the
 * guide. Player and view changes lead to Refresh, which walks through the top bar and the battle
 * page while the lobby has the focus and no match is requested. The result of that walk also
 * decides whether the guide may update. A press of the Battle button passes from the page through
 * onBattle to onLobbyCompleted.
 */
#include "Tovrenn.Runtime/tutorial/lobby/TutorialLobbyPresenter.h"

#include "Engine/Platform.h"
#include "Tovrenn.Runtime/collection/deck/BattleDeckPresenter.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/bars/MiscMenuPresenter.h"
#include "Tovrenn.Runtime/lobby/battle/HomePagePresenter.h"
#include "Tovrenn.Runtime/tutorial/guide/LobbyFtuePresenter.h"

namespace Korrund {

// The battle page in the tutorial: only the hero, the chests and the progress of the training.
class TutorialBattlePresenter : public HomePagePresenter {
public:
    explicit TutorialBattlePresenter(const ScreenContext& context) : HomePagePresenter(context, "BattleFtueView") {}

    // Sent only while this page is presenting; the lobby connects to it in its Setup.
    Signal<> onBattle;

private:
    void Setup() override {
        HomePagePresenter::Setup();
        view->SetMedals(static_cast<int>(Session().prefsManager()->PlayerData().medals));
        if (const std::optional<MetaCard> hero = ActiveHero()) SetActiveHero(*hero);
        view->chestRow->SetAdRewardEnabled(false);
        untilDisposed += view->onBattle.Connect([this] {
            // A listener may dispose the lobby, which owns this presenter; the copy keeps it alive
            // until the handler returns.
            const auto alive = shared_from_this();
            if (IsPresenting()) onBattle();
        });
    }

    bool WalkChain() override {
        return chain_.Walk(
            {[this] { UpdateRewardData(); }, [this] { UpdateFtueStep(); }, [this] { UpdatePlayerData(); }});
    }

    // Setup shows the medals kept in the preferences; this step replaces them by the player
    // manager's number and stores the new maximum.
    void UpdatePlayerData() {
        const MetaPlayerData& player = *Session().playerManager()->GetPlayerData();
        view->SetMedals(static_cast<int>(player.medals));
        Session().prefsManager()->PlayerData().maxmedals = player.maxmedals;
    }
};

TutorialLobbyPresenter::TutorialLobbyPresenter(const ScreenContext& context, std::uint32_t ftueProgress)
    : ScreenPresenter(context, "LobbyFtueWindow"),
      deckPresenter_(std::make_shared<BattleDeckPresenter>(context)),
      battlePresenter_(std::make_shared<TutorialBattlePresenter>(context)),
      ftuePresenter_(std::make_shared<LobbyFtuePresenter>(context, ftueProgress)),
      menuPresenter_(std::make_shared<MiscMenuPresenter>(context)) {
    AddDependantOperation(deckPresenter_);
    AddDependantOperation(battlePresenter_);
    AddDependantOperation(ftuePresenter_);
    AddDependantOperation(menuPresenter_);
}

void TutorialLobbyPresenter::Setup() {
    backgroundLoading_ = view->LoadValley(Session().playerManager()->GetPlayerData()->leagueId);
    // The order must match the enum Page, because BattlePage is used as the index of the second
    // page.
    view->SetPages({deckPresenter_->View().Get(), battlePresenter_->View().Get()});
    view->bottomBar->SetShowFtue(true);
    view->EnableBattleButton(false);
    SetupTopBar();

    untilDisposed += battlePresenter_->View()->onPageFullScreen.Connect([this] { Refresh(); });
    untilDisposed += battlePresenter_->onBattle.Connect([this] {
        const auto alive = shared_from_this();
        // The exchange empties the callback before it runs, so a second press does nothing even if
        // it comes during the call.
        if (const auto completed = std::exchange(onLobbyCompleted, {})) completed();
    });
    untilDisposed += view->onPageSelected.Connect([this](IPage&) {
        UpdateTopBarVisibility();
        // The background is rendered only while the battle page is selected.
        view->SetBackgroundRendering(view->scrollpages->SelectedScreen() == BattlePage);
    });
    untilDisposed += view->onQuit.Connect([this] {
        // Quitting from the lobby sends the application to the background instead of closing the
        // screen.
        if (IsPresenting()) Platform::Actions().moveToBackground();
    });
}

void TutorialLobbyPresenter::SetupTopBar() {
    TopBar& bar = *view->topBar;
    // The feed works with walk_, the same list of steps that Refresh walks.
    topBar_.emplace(Context(), bar, walk_);
    bar.SetHasShop(false);
    untilDisposed += bar.onMenu.Connect([this, &bar] {
        if (IsPresenting()) menuPresenter_->PresentBelow(bar.GetMenuButton(), false);
    });
    untilDisposed += Session().playerManager()->SetTopbarRefresh([this] {
        if (IsPresenting()) topBar_->UpdateNow();
    });
}

// The listeners are connected before the pages are presented, so a change during Present() already
// reaches Refresh().
void TutorialLobbyPresenter::OnViewOpened() {
    untilClosed += Session().playerManager()->ListenPlayerChanges([this] {
        // Marked before Refresh(), so that the walk's first step finds the bar out of date.
        topBar_->MarkDirty();
        Refresh();
    });
    untilClosed += Views().ListenViewChanges([this](const Ref<IView>&) {
        UpdateTopBarVisibility();
        Refresh();
    });
    deckPresenter_->Present();
    battlePresenter_->Present();
    // The guide gets the window before it is presented.
    ftuePresenter_->SetLobbyWindow(view);
    ftuePresenter_->Present();
    view->SetPage(BattlePage);
}

void TutorialLobbyPresenter::OnDisposing() {
    // The handlers use topBar_ without a check, so both groups of subscriptions must end before it
    // is reset below.
    untilClosed.End();  // the popups close now; that must not trigger the next step of the walk
    untilDisposed.End();
    backgroundLoading_ = nullptr;
    ScreenPresenter::OnDisposing();
    topBar_.reset();
}

void TutorialLobbyPresenter::Refresh() {
    // Another active view, such as a popup, takes the focus away. When it closes, the view
    // listener calls Refresh() again and the walk can go on.
    const bool hasFocus = IsPresenting() && view && Views().ActiveView() == view.Get() && view->Interactable();
    // While a step is still waiting, no second walk is started over it.
    bool isFree = !walk_.IsWaiting();
    if (hasFocus && !isRequestingMatch_ && isFree) {
        battlePresenter_->isAllowToRefresh = false;  // until the counters have stopped
        isFree = walk_.Walk({[this] { topBar_->UpdateTopBar(); },
                             [this] {
                                 if (view->scrollpages->SelectedScreen() == BattlePage)
                                     battlePresenter_->ForceRefresh(walk_.Wait());
                             }});
    }
    ftuePresenter_->isAllowToUpdate = isFree;  // also not while a finger delays the walk
}

void TutorialLobbyPresenter::SetRequestMatch(bool isRequesting) {
    isRequestingMatch_ = isRequesting;
    // Before Setup() and after disposal only the flag is kept, since there is no bar to update.
    if (!topBar_) return;
    isRequesting ? view->bottomBar->Hide() : view->bottomBar->Show();
    isRequesting ? view->DarkenBackground() : view->BrightenBackground();
    if (isRequesting) view->SetPage(BattlePage);
    view->SetScrollingEnable(!isRequesting);
    // This can only withdraw the permission. When a request ends, a false value stays false, so
    // counters that are still running aren't interrupted.
    battlePresenter_->isAllowToRefresh &= !isRequesting;
    battlePresenter_->SetRequestMatch(isRequesting, 0);
    Refresh();
    UpdateTopBarVisibility();
}

}  // namespace Korrund
