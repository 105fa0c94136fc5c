#pragma once

#include <memory>
#include <optional>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/tutorial/guide/LobbyFtuePresenter.h"
#include "Tovrenn.Runtime/tutorial/hints/DialogStep.h"

namespace Korrund {

class IPage;

// One step of the guide. It lives for the whole visit, and begins each time it is chosen. When it quits, its dialog,
// its popup, its finger and all that it listens to end.
class FtueState : public Corvane::ObjectState<LobbyFtuePresenter>, public std::enable_shared_from_this<FtueState> {
public:
    explicit FtueState(std::string achievementName = {}) : achievementName_(std::move(achievementName)) {}

    void Begin() final;
    void Update(float seconds) final;
    void End() override;

protected:
    virtual void OnBegin() {}
    virtual void OnUpdate() {}

    void Complete();  // quits once its achievement is confirmed; nothing times out
    void Quit();
    void QuitWithDelay(float seconds);  // all of it ends now, and the next step waits that long

    // `then` is called when it has been read, unless the step has quit or said something else.
    void Say(DialogStep words, std::function<void()> then = {}, std::vector<Corvane::Value> args = {});
    void Highlight(Corvane::SceneObject* target);  // null leaves the finger where it is
    void StopHighlight();
    void HighlightTab(int index);
    void EnableBattleButton(bool enabled);

    // From now on the three below are called: first for what the player sees now.
    void FollowPlayer();
    virtual void OnViewChanged(Corvane::IView* /*active*/) {}  // also for the lobby, and for none
    virtual void OnPageSelected(IPage&) {}                     // in the lobby, and whenever he comes back to it
    virtual void OnViewReady(Corvane::IView&) {}               // any other view has come, and takes input
    bool IsInLobby() const;

    ISession& Session() const { return Context().Session(); }

    Corvane::PopupSlot popup;
    Corvane::Subscriptions untilQuit;

private:
    void OnQuitting();
    void ViewChanged();

    const std::string achievementName_;
    bool completed_ = false, isCompleting_ = false, hasQuit_ = false;
    std::optional<float> quitTimer_;  // seconds that are left
    Corvane::PopupSlot dialog_;
    Corvane::Ref<Corvane::BaseView> arriving_;
};

}  // namespace Korrund
