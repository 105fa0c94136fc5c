// The popup for the chest of a slot: the player can unlock it, queue it, speed it up with a video, or open it.

#include <algorithm>

#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Interop/TrackedRequest.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/chests/ChestPresenter.h"

namespace Korrund {
namespace {

// One hour: 60 * 60 * 1000 = 3,600,000 ms. Here it only goes to the view. The time that a video
// really took off is read from the chest afterwards, when the time skip popup opens.
constexpr std::int64_t millisecondsOfAVideo = 60 * 60 * 1000;

// Works on `chest_`, a copy of the slot's chest that UpdateSlot refreshes together with the view.
// The buttons therefore act on the state the player sees, even if the reward manager has newer
// data.
class RewardPresenter : public ChestPresenter {
public:
    RewardPresenter(const ScreenContext& context, int slot) : ChestPresenter(context), slot_(slot) {}

private:
    IRewardManager& Rewards() const { return *Session().rewardManager(); }

    // The observer can report at a moment when no view is presented, so UpdateAdReward checks for
    // that itself.
    void Setup() override { Observe("/game/player/adplacements/data*", &RewardPresenter::UpdateAdReward); }

    void OnViewOpened() override {
        using enum PopupChestInfo::EChestType;
        // Slots below MetaRewardsData::FreeChest get the reward look, that slot and later ones the
        // season look.
        SetChestData(Rewards().GetReward(slot_).staticId, slot_ < MetaRewardsData::FreeChest ? reward : season);
        view->SetAdRewardTimeskip(millisecondsOfAVideo);
        // Comes before the buttons are connected, because their handlers read the `chest_` that
        // this call fills.
        UpdateSlot();
        UpdateAdReward();
        untilClosed += view->unlockBtn->onClick.Connect([this] { UnlockChest(); });
        untilClosed += view->openBtn->onClick.Connect([this] { OpenChest(); });
        untilClosed += view->openNowBtn->onClick.Connect([this] { OpenNow(); });
        untilClosed += view->openImmediateBtn->onClick.Connect([this] { OpenNow(); });
        untilClosed +=
            view->queueBtn->onClick.Connect([this] { EditQueue(*view->queueBtn, &IRewardManager::EnqueueReward); });
        untilClosed +=
            view->dequeueBtn->onClick.Connect([this] { EditQueue(*view->dequeueBtn, &IRewardManager::DequeueReward); });
        // Buying the pass changes isPremium, so the slot is read again when that popup closes.
        untilClosed += view->premiumBtn->onClick.Connect(
            [this] { ShowBuyBattlepass(popup_, Context(), [this] { UpdateSlot(); }); });
        untilClosed += view->adRewardBtn->onClick.Connect([this] { OnAdReward(); });
        untilClosed +=
            AdsManager::onRewardedVideoAvailabilityChangedEvent().Connect([this](bool) { UpdateAdReward(); });
        // The queue, a late video or another device may change the slot. The popup updates as soon as it isn't covered
        // or waiting for its own request.
        untilClosed += Rewards().ListenRewardChanges([this] { isStale_ = true; });
        // Interactable() has to stay on the left: while it is false, the flag isn't read and so
        // isn't cleared. A change that arrives during a request is kept until the first frame in
        // which the view takes input again. If the slot was emptied meanwhile, the popup closes.
        untilClosed += Engine::BeforeDrawing().Connect([this] {
            if (view->Interactable() && std::exchange(isStale_, false))
                Rewards().GetReward(slot_).IsEmpty() ? Stop() : UpdateSlot();
        });
    }

    void OnViewClosed() override {
        // Ends the tracking if the popup closes before the answer, since the callback then returns
        // without doing so. After an answered request this is a second call.
        if (unlocking_) unlocking_->Completed();
    }

    // The pressed button stays grey until the servers have answered.
    void WaitAfter(Button& pressed) {
        // The callback of the request has to call Unblock, and UpdateSlot makes the button usable
        // again after a failure.
        view->Block();
        pressed.SetInteractable(false);
    }

    void UpdateSlot() {
        // Undoes WaitAfter. These are the three buttons that can be passed to it.
        for (const auto& button : {view->unlockBtn, view->queueBtn, view->dequeueBtn}) button->SetInteractable(true);
        IQuestManager& quests = *Session().questManager();
        const WarPassData* pass = quests.GetCurrentWarpass();
        chest_ = Rewards().GetReward(slot_);
        view->SetSlot({.chest = chest_,
                       .unlockable = !Rewards().GetRewards().IsASlotUnlocking(),
                       .isPremium = pass && pass->bought.epoch_time > 0,
                       .isFtue = !pass || !quests.IsTrainingCompleted()});
    }

    // Queueing and dequeueing differ only in the manager's method, so it is passed as a member
    // pointer. Success closes the popup, and failure shows the slot's current state again.
    void EditQueue(Button& pressed, void (IRewardManager::*edit)(int, IRewardManager::Done)) {
        WaitAfter(pressed);
        (Rewards().*edit)(slot_, WhileAlive([this](bool succeeded) {
                              if (!IsPresenting()) return;
                              view->Unblock(false);
                              succeeded ? Stop() : UpdateSlot();
                          }));
    }

    void UnlockChest() {
        WaitAfter(*view->unlockBtn);
        unlocking_ = TrackedRequest::TrackRequest("UnlockMetaReward");
        Rewards().UnlockMetaReward(
            slot_, WhileAlive([this](bool succeeded) {
                if (!IsPresenting()) return;
                unlocking_->Completed();
                view->Unblock(false);
                AnalyticsManager::LogEvent(succeeded ? "chest_unlock" : "chest_unlock_failed",
                                           AnalyticsManager::ParameterItemId, std::to_string(chest_.staticId));
                if (!succeeded) return UpdateSlot();
                // The popup stays open below the question about notifications and stops when that
                // is finished.
                AskForNotifications(popup_, Context(), chest_.consumeCooldown, [this] { Stop(); });
            }));
    }

    // Adds one second to the displayed time, so that the servers never demand more gems than were checked here.
    void OpenNow() {
        // The timer may run out while the popup is open. A ready chest needs no gems, so the price
        // isn't even computed.
        if (chest_.IsReady()) return;
        // A chest whose timer hasn't started costs its full consumeGems. Otherwise the price
        // depends on the time left: with 600 seconds left, the price for 601 is checked.
        const int gems = chest_.isLocked
                             ? static_cast<int>(chest_.consumeGems)
                             : GemsToOpenNow(chest_.SecondsLeft() + 1, chest_.consumeCooldown, chest_.consumeGems);
        WhenAffordable(popup_, Context(), {gems, Currency::Gems}, [this] { OpenChest(); });
    }

    void OpenChest() {
        ShowSlotOpening(popup_, Context(), slot_, [this] { view->ForceClose(); });
    }

    void OnAdReward() {
        // Copies the chest when the button is pressed. UpdateSlot may overwrite `chest_` while the
        // video plays, and the countdown has to start from the old time.
        const auto rewarded = [this, before = chest_](const AdRewardedResponse&) {
            ShowTimeSkip(popup_, Context(), slot_, before, false);
        };
        ShowRewardedVideo(video_, Context(), AdPlacements::ChestTime, rewarded, {.chestSlot = slot_});
    }

    void UpdateAdReward() {
        if (!IsPresenting()) return;
        // The button disappears if no video is offered, but a reached cap only changes its look.
        view->adRewardBtn->Object().SetActive(IsChestVideoOffered(Context()));
        view->adRewardState->SetCapped(Session().shopManager()->IsAdPlacementCapped(AdPlacements::ChestTime));
    }

    const int slot_;
    MetaReward chest_;  // the chest as the view shows it
    // Set by the reward listener and cleared before drawing, so several changes between two frames
    // cause one update.
    bool isStale_ = false;
    std::unique_ptr<TrackedRequest> unlocking_;
    // The video has its own slot, so the time skip that follows it isn't shown through the slot
    // that the video occupies.
    PopupSlot popup_{*this}, video_{*this};
};

}  // namespace

bool IsChestVideoOffered(const ScreenContext& context) {
    return RemoteConfigManager::GetValue<bool>("feature_reward_video") &&
           AdsManager::IsRewardVideoAvailable(AdPlacements::ChestTime) &&
           context.Session().questManager()->IsTrainingCompleted();
}

void ShowChestOfSlot(PopupSlot& slot, const ScreenContext& context, int chestSlot, std::function<void()> closed) {
    const MetaReward chest = context.Session().rewardManager()->GetReward(chestSlot);
    // An empty slot has the id 0. Nothing is shown and `closed` isn't called, so callers can't
    // rely on it here.
    if (chest.staticId == 0) return;
    // An unlocked chest opens directly once its time is below zero: -1 shows the opening, 0 or 30
    // the info popup. Both functions need the same signature, because the choice yields one
    // function pointer.
    const auto show = !chest.isLocked && chest.SecondsLeft() < 0 ? ShowSlotOpening : ShowSlotInfo;
    show(slot, context, chestSlot, std::move(closed));
}

void ShowSlotInfo(PopupSlot& slot, const ScreenContext& context, int chestSlot, std::function<void()> closed) {
    slot.Show(std::make_shared<RewardPresenter>(context, chestSlot), std::move(closed));
}

}  // namespace Korrund
