/*
 * Carries a guide step from Begin() to its end and tells it what the player is looking at.
 * Update() runs the step's own logic and reports a new view once it accepts input. Complete() has
 * the achievement stored before it quits, whereas Quit() changes the state directly. Cleanup is
 * shared by the normal end and the delayed one.
 */
#include "Tovrenn.Runtime/tutorial/guide/FtueState.h"

#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "Tovrenn.Runtime/tutorial/guide/LobbyFtueReasonState.h"
#include "Tovrenn.Runtime/tutorial/hints/DialogPresenter.h"

namespace Korrund {

void FtueState::Begin() {
    // completed_ isn't reset: once the achievement is confirmed, a repeated step quits without a
    // second request.
    isCompleting_ = hasQuit_ = false;
    quitTimer_.reset();
    OnBegin();
}

void FtueState::Update(float seconds) {
    // During the delay only the timer runs; the step has already been cleaned up.
    if (quitTimer_) {
        if ((*quitTimer_ -= seconds) < 0) Quit();
        return;
    }
    // arriving_ is cleared before the call, so each arrival is reported once. The handler may end
    // the step, hence the test of hasQuit_ that follows.
    if (arriving_ && arriving_->Interactable()) OnViewReady(*std::exchange(arriving_, nullptr));
    if (!hasQuit_) OnUpdate();
}

void FtueState::End() {
    OnQuitting();
}

void FtueState::OnQuitting() {
    // After QuitWithDelay() this is reached again through End(), and the second call does nothing.
    if (std::exchange(hasQuit_, true)) return;
    untilQuit.End();
    arriving_ = nullptr;
    dialog_.Dispose();
    popup.Dispose();
    StopHighlight();
}

void FtueState::Complete() {
    if (achievementName_.empty() || completed_) return Quit();
    if (std::exchange(isCompleting_, true)) return;
    // The answer may come when the step no longer exists, so only a weak pointer is held.
    Session().questManager()->SetAchievementCompleted(achievementName_, [weak = weak_from_this()] {
        const auto step = weak.lock();
        if (!step) return;
        step->completed_ = true;
        step->isCompleting_ = false;
        step->Quit();
    });
}

void FtueState::Achieve() {
    Session().questManager()->SetAchievementCompleted(achievementName_, {});
}

void FtueState::Quit() {
    // A late answer must not end a step that has started since.
    if (Machine().CurrentState() == this) Machine().ChangeState<LobbyFtueReasonState>();
}

void FtueState::QuitWithDelay(float seconds) {
    quitTimer_ = seconds;
    OnQuitting();
}

// --- dialogs and highlights

void FtueState::Say(DialogStep words, std::function<void()> then, std::vector<Value> args) {
    StopHighlight();
    dialog_.Show(std::make_shared<DialogPresenter>(Context().Views(), std::vector{std::move(words)}, std::move(args)),
                 std::move(then));
}

void FtueState::Highlight(SceneObject* target) {
    if (target && Context().View()) Context().View()->Highlight(*target);
}

void FtueState::StopHighlight() {
    if (Context().View()) Context().View()->StopHighlight();
}

void FtueState::HighlightTab(int index) {
    Highlight(Context().Lobby()->bottomBar->GetButton(index));
}

void FtueState::EnableBattleButton(bool enabled) {
    if (LobbyWindow* lobby = Context().Lobby()) lobby->EnableBattleButton(enabled);
}

// --- following the player

void FtueState::FollowPlayer() {
    untilQuit += Context().Views().ListenViewChanges([this](const Ref<IView>&) { ViewChanged(); });
    untilQuit += Context().Lobby()->onPageSelected.Connect([this](IPage& page) {
        if (IsInLobby()) OnPageSelected(page);
    });
    ViewChanged();
}

bool FtueState::IsInLobby() const {
    return Context().Lobby() && Context().Views().ActiveView().Get() == Context().Lobby();
}

void FtueState::ViewChanged() {
    IView* active = Context().Views().ActiveView().Get();
    arriving_ = IsInLobby() ? nullptr : dynamic_cast<BaseView*>(active);
    OnViewChanged(active);
    // OnViewChanged may have ended the step, which then must not receive a page.
    if (hasQuit_ || !IsInLobby()) return;
    if (IPage* page = Context().Lobby()->scrollpages->SelectedPage()) OnPageSelected(*page);
}

}  // namespace Korrund
