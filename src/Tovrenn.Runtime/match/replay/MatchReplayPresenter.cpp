/*
 * Drives the controls over a running replay by turning clicks into changes of the time scale. The
 * window only reports a chosen speed or a wish to leave through its two signals, and the presenter
 * connects these to the clock and to the way back to the lobby. While the view is presented, a
 * routine checks in each frame whether the sign may show and whether the replay has ended. The
 * time scale outlives the view, so it goes back to 1 on closing and again on disposal.
 */
#include "Tovrenn.Runtime/match/replay/MatchReplayPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Engine.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Match/scene/Replay.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/match/widgets/CommandsPanel.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class MatchReplayWindow : public AnimatorView {
public:
    Ref<CommandsPanel> panel;
    Ref<Button> pauseBtn, playButton, speedHalfbtn, speed1btn, speed2btn, speed4btn, exitBtn;
    Ref<SceneObject> chosen;  // marks the button of the current speed
    Ref<SceneObject> sign;    // says that this is a replay
    PARTS(panel, pauseBtn, playButton, speedHalfbtn, speed1btn, speed2btn, speed4btn, exitBtn, chosen, sign)

    Signal<float> onSpeed;
    Signal<> onExit;

    // Changes only the look and doesn't raise onSpeed. The last match in Speeds() places the
    // marker: speed 1 matches playButton and then speed1btn, so the marker ends on speed1btn. The
    // exact comparison of floats works because the values passed in are the same constants as in
    // the list.
    void ShowSpeed(float speed) {
        playButton->Object().SetActive(speed == 0);
        pauseBtn->Object().SetActive(speed != 0);
        for (const auto& [button, its] : Speeds())
            if (its == speed) chosen->Place().SetAnchoredPosition(button->Object().Place().AnchoredPosition());
    }

private:
    // Play resumes at 1, whatever the speed was before the pause. Keep speed1btn after playButton,
    // because ShowSpeed relies on that order.
    std::vector<std::pair<Ref<Button>, float>> Speeds() const {
        return {{pauseBtn, 0}, {playButton, 1}, {speedHalfbtn, 0.5f}, {speed1btn, 1}, {speed2btn, 2}, {speed4btn, 4}};
    }

    void OnCreated() override {
        allowBackButton = false;
        // Each handler keeps its own copy of the speed, because the list is gone after the loop.
        for (const auto& [button, speed] : Speeds())
            clicks_ += button->onClick.Connect([this, speed = speed] {
                panel->ResetAutoHide();
                ShowSpeed(speed);
                onSpeed(speed);
            });
        clicks_ += exitBtn->onClick.Connect([this] {
            panel->ResetAutoHide();
            onExit();
        });
    }

    Subscriptions clicks_;
};
VIEW(MatchReplayWindow);

FAKE_PRESENTER(MatchReplayWindow, [](MatchReplayWindow& window) {
    window.ShowSpeed(2);
    window.panel->closePos = window.panel->openPos;
    window.panel->ResetAutoHide();
})

namespace {

class MatchReplayPresenter : public ScreenPresenter<MatchReplayWindow> {
public:
    explicit MatchReplayPresenter(const ScreenContext& context) : ScreenPresenter(context) { shouldStack = false; }

private:
    void OnViewOpened() override {
        constexpr int aboveTheMatchsScreens = 40;  // also above screens that open later
        view->SetSortingOrder(Views().GetMaximalSortingOrder() + aboveTheMatchsScreens);
        // Sets the marker only. The clock isn't touched until the first click.
        view->ShowSpeed(1);
        untilClosed += view->onSpeed.Connect(Clock::SetTimeScale);
        untilClosed += view->onExit.Connect([] { PluginManager::GoToLobbyClean(); });
        StartRoutine(FollowReplay());
    }

    // The sign would cover a hero while the players are introduced. If the file ends without a result, the screen would
    // show nothing more, so the exit button must be visible.
    Routine FollowReplay() {
        while (IsPresenting()) {
            view->sign->SetActive(MatchManager::MatchState() == EMatchState::Combat);
            // Repeated in each frame once the replay has ended, so the panel gets no time to hide
            // itself again.
            if (!Replay::IsReplaying()) view->panel->ResetAutoHide();
            co_await NextFrame();
        }
    }

    void OnViewClosed() override { Clock::SetTimeScale(1); }
    // Repeats the reset so that the scale is also 1 when the presenter is disposed of without
    // OnViewClosed.
    void OnDisposing() override {
        Clock::SetTimeScale(1);
        ScreenPresenter::OnDisposing();
    }
};

}  // namespace

std::shared_ptr<PresenterBase> MakeMatchReplayPresenter(const ScreenContext& context) {
    return std::make_shared<MatchReplayPresenter>(context);
}

void LeaveDamagedReplay() {
    FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "replay_damaged"));
    PluginManager::GoToLobbyClean();
}

}  // namespace Korrund
