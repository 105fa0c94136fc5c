/*
 * Decides when the battle page may catch up with changed rewards, trainings and other data.
 * Changes from the managers and the views go through MarkDirty to Refresh, which walks the chain
 * of the derived class while the page is in front. A step that needs time holds the chain, and
 * chain_ is given Refresh to go on afterwards. The values shown last are stored in the
 * preferences, so that the page can begin with them next time.
 */
#include "Tovrenn.Runtime/lobby/battle/HomePagePresenter.h"

#include <algorithm>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"

namespace Korrund {

HomePagePresenter::HomePagePresenter(const ScreenContext& context, const std::string& sceneNameOverride)
    : ObserverPresenter(context, sceneNameOverride) {
    shouldStack = false;
}

void HomePagePresenter::Setup() {
    const PlayerPrefsManager& shown = *Session().prefsManager();
    view->SetRewards(shown.RewardsData());
    view->SetShowFtue(!Session().questManager()->IsTrainingCompleted());
    view->ftueWidget->SetStep(shown.FtueProgress());
    untilDisposed += view->ftueWidget->onProgress.Connect([this](std::uint32_t step) { OnFtueProgress(step); });
    untilDisposed += view->onPageFullScreen.Connect([this] { Refresh(); });
    untilDisposed += view->onCancel.Connect([this] {
        if (IsPresenting()) MatchManager::RequestQuitMatch();
    });
}

void HomePagePresenter::OnViewOpened() {
    untilClosed += view->chestRow->onSelectSlot.Connect([this](int slot) { OnSlotSelected(slot); });
    untilClosed += view->chestRow->onDisplaySlot.Connect([this](int slot) { OnSlotDisplayed(slot); });
    untilClosed += Session().rewardManager()->ListenRewardChanges([this] { MarkDirty(); });
    untilClosed += Session().playerManager()->ListenPlayerChanges([this] { MarkDirty(); });
    // IsPageFocussed depends on the active view, so a closed popup has to trigger another try.
    untilClosed += Views().ListenViewChanges([this](const Ref<IView>&) { MarkDirty(); });
    MarkDirty();
}

void HomePagePresenter::OnDisposing() {
    isAllowToRefresh = false;  // the popups close now; that must not trigger the next step of the chain
    onRefreshed_ = nullptr;
    ObserverPresenter::OnDisposing();
}

void HomePagePresenter::SetRequestMatch(bool isWaiting, EntityId) {
    if (!view) return;
    view->RequestedMatchType = AwaitedMatchType();
    view->SetRequestMatch(isWaiting);
}

// --- chain

bool HomePagePresenter::ForceRefresh(std::function<void()> refreshed) {
    onRefreshed_ = std::move(refreshed);
    isAllowToRefresh = true;
    Refresh();
    return dirty_;
}

void HomePagePresenter::MarkDirty() {
    dirty_ = true;
    Refresh();
}

bool HomePagePresenter::IsPageFocussed() const {
    if (!isAllowToRefresh || !IsPresenting() || !view) return false;
    // With another view than the lobby in front, the cast gives null and the changes stay pending.
    const auto* lobby = dynamic_cast<const LobbyWindow*>(Views().ActiveView().Get());
    return lobby && lobby->Interactable() && view->isFullScreen;
}

void HomePagePresenter::Refresh() {
    // dirty_ is cleared before the walk, and the |= below keeps a mark that was set during it. An
    // unfinished walk leaves dirty_ set and onRefreshed_ waiting.
    if (IsPageFocussed() && std::exchange(dirty_, false)) {
        const bool cameToTheEnd = WalkChain();
        dirty_ |= !cameToTheEnd;
        if (dirty_) return;
    }
    // Reached when nothing is left to show or the page isn't in front. The exchange empties
    // onRefreshed_ first, so it runs once, even if it starts another ForceRefresh.
    if (const auto refreshed = std::exchange(onRefreshed_, {})) refreshed();
}

// --- chests

void HomePagePresenter::UpdateRewardData() {
    PlayerPrefsManager& preferences = *Session().prefsManager();
    MetaRewardsData chests = Session().rewardManager()->GetRewards();
    // `displayed` is only known on this device.
    for (std::size_t slot = 0; slot < chests.rewards.size(); slot++) {
        const MetaReward& before = preferences.RewardsData().rewards[slot];
        // A chest in a slot that was empty before starts as not displayed; in a slot that was
        // filled it takes over the stored flag.
        if (!chests.rewards[slot].IsEmpty()) chests.rewards[slot].displayed = !before.IsEmpty() && before.displayed;
    }
    // Counts the slots for which IsEmpty is false: with two chests and two empty slots, 2.
    const auto count = std::ranges::count(chests.ChestSlots(), false, &MetaReward::IsEmpty);
    AnalyticsManager::SetUserProperty("chest_count", std::to_string(count));
    view->SetRewards(chests);
    preferences.SetRewardsData(std::move(chests));
}

void HomePagePresenter::OnSlotDisplayed(int slot) {
    MetaRewardsData chests = Session().prefsManager()->RewardsData();
    if (!std::exchange(chests.rewards.at(static_cast<std::size_t>(slot)).displayed, true))
        Session().prefsManager()->SetRewardsData(std::move(chests));
}

void HomePagePresenter::OnSlotSelected(int slot) {
    ShowChestOfSlot(chestPopup_, Context(), slot, [this] { UpdateRewardData(); });
}

// --- trainings

void HomePagePresenter::UpdateFtueStep() {
    const std::uint32_t progress = Session().questManager()->GetTrainingProgress();
    // With the widget hidden or already at this step there is nothing to play, so the progress is
    // stored without holding the chain.
    if (!view->ShowFtue() || progress == view->ftueWidget->Step()) return OnFtueProgress(progress);
    // Set before SetStep, so that an onProgress sent at once already finds it. OnFtueProgress then
    // lets the chain go on.
    onFtueShown_ = chain_.Wait();
    view->ftueWidget->SetStep(progress);
}

void HomePagePresenter::OnFtueProgress(std::uint32_t progress) {
    constexpr std::uint32_t trainings = 3;
    Session().prefsManager()->SetFtueProgress(progress);
    // With 2 of 3 trainings the widget stays, with 3 it goes.
    if (progress >= trainings && view->ShowFtue()) view->SetShowFtue(false);
    if (const auto shown = std::exchange(onFtueShown_, {})) shown();
}

// --- hero

std::optional<MetaCard> HomePagePresenter::ActiveHero() const {
    const std::vector<MetaCard> deck = Session().cardManager()->GetActiveDeck();
    return deck.empty() ? std::nullopt : std::optional(deck.front());
}

void HomePagePresenter::SetActiveHero(const MetaCard& hero) {
    view->hero->SetHeroData(HeroData::Of(hero.staticId, Session().cardManager()->GetActiveSkin(hero.staticId)));
}

}  // namespace Korrund
