/*
 * Shows how much waiting time a chest has lost by running a label from the old remaining time to
 * the new one. The presenter gets the old chest from its caller and asks the reward manager for
 * the current one when the view opens. It hands both times to the view, whose animator then starts
 * the countdown, so SetTimes has to come first. The popup needs no button: it stops as soon as the
 * view takes input.
 */
#include <algorithm>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Engine.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"

namespace Korrund {

// Counts down a chest's timer while the chest opens, and closes when it is open.
class PopupSkipTime : public AnimatorView {
public:
    Ref<ChestAssetLoader> chestAssetLoader;
    Ref<Label> timeToOpen;
    PARTS(chestAssetLoader, timeToOpen)

    void SetTimes(double startSeconds, double targetSeconds) {
        start_ = startSeconds;
        target_ = std::max(targetSeconds, 0.0);  // the video may skip more time than was left
        ShowTime(start_);
    }

    void StartCountDown() { StartRoutine(CountDown()); }  // called by its animator
    MESSAGES(StartCountDown)

private:
    Routine CountDown() {
        constexpr double seconds = 0.8;
        for (double elapsed = 0; elapsed < seconds;) {
            // The last step is cut to exactly 0.8 seconds, so the label ends on the target at any
            // frame rate. From 9660 to 6060, it shows 9660 - 3600 * 0.4 / 0.8 = 7860 halfway.
            elapsed = std::min(seconds, elapsed + Clock::DeltaTime());
            ShowTime(start_ - (start_ - target_) * elapsed / seconds);
            co_await NextFrame();
        }
    }
    void ShowTime(double seconds) {
        timeToOpen->SetText(UIConfiguration::GetFormatedTimeSpan(Time::FromSeconds(seconds).milliseconds));
    }

    double start_ = 0, target_ = 0;
};
VIEW(PopupSkipTime);

class SkipTimePresenter : public ScreenPresenter<PopupSkipTime> {
public:
    SkipTimePresenter(const ScreenContext& context, int slot, MetaReward before, bool showChest)
        : ScreenPresenter(context), slot_(slot), before_(std::move(before)), showChest_(showChest) {}

private:
    void OnViewOpened() override {
        view->chestAssetLoader->LoadAsset(showChest_ ? before_.assetId : "");
        // Both times are taken at the same moment, so their difference is the skipped time and not
        // the time spent watching.
        view->SetTimes(before_.SecondsLeft(), Session().rewardManager()->GetReward(slot_).SecondsLeft());
        untilClosed += Engine::BeforeDrawing().Connect([this] {
            if (view->Interactable()) Stop();
        });
    }

    const int slot_;
    const MetaReward before_;
    const bool showChest_;
};

FAKE_PRESENTER(PopupSkipTime, [](PopupSkipTime& view) {
    // Sample data for a skip of one hour: 9660 seconds are 2 h 41 min, 6060 are 1 h 41 min.
    view.chestAssetLoader->LoadAsset("chest02");
    view.SetTimes(9660, 6060);
})

void ShowTimeSkip(PopupSlot& slot, const ScreenContext& context, int chestSlot, const MetaReward& before,
                  bool showChest, std::function<void()> closed) {
    slot.Show(std::make_shared<SkipTimePresenter>(context, chestSlot, before, showChest), std::move(closed));
}

}  // namespace Korrund
