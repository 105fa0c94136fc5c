#pragma once

#include <memory>
#include <optional>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/tutorial/guide/LobbyFtuePresenter.h"
#include "Tovrenn.Runtime/tutorial/hints/DialogStep.h"

namespace Korrund {

class IPage;

// One step of the guide. The object lives for the whole visit, and Begin() is called each time the step is chosen. When
// the step quits, its dialog, popup, finger and subscriptions end.
class FtueState : public ObjectState<LobbyFtuePresenter>, public std::enable_shared_from_this<FtueState> {
public:
    explicit FtueState(std::string achievementName = {}) : achievementName_(std::move(achievementName)) {}

    void Begin() final;
    void Update(float seconds) final;
    void End() override;

protected:
    virtual void OnBegin() {}
    virtual void OnUpdate() {}

    void Complete();  // quits when the achievement is confirmed; there is no timeout
    void Achieve();   // the achievement is stored, so that the step isn't chosen again, but it goes on
    void Quit();
    void QuitWithDelay(float seconds);  // everything ends at once, and the next step starts after the delay

    // `then` is called when the player has read the text, unless the step has quit or started another text.
    void Say(DialogStep words, std::function<void()> then = {}, std::vector<Value> args = {});
    void Highlight(SceneObject* target);  // null keeps the current highlight
    void StopHighlight();
    void HighlightTab(int index);
    void EnableBattleButton(bool enabled);

    // Starts calls of the three functions below. They are also called at once for what is visible now.
    void FollowPlayer();
    virtual void OnViewChanged(IView* /*active*/) {}  // also for the lobby, and null for no view
    virtual void OnPageSelected(IPage&) {}            // called in the lobby, also each time the player returns to it
    virtual void OnViewReady(IView&) {}               // called when a view other than the lobby accepts input
    bool IsInLobby() const;

    ISession& Session() const { return Context().Session(); }

    PopupSlot popup;
    Subscriptions untilQuit;

private:
    void OnQuitting();
    void ViewChanged();

    const std::string achievementName_;
    bool completed_ = false, isCompleting_ = false, hasQuit_ = false;
    std::optional<float> quitTimer_;  // remaining seconds
    PopupSlot dialog_;
    Ref<BaseView> arriving_;
};

}  // namespace Korrund
