#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupPrivacy : public Corvane::AnimatorView {
public:
    Corvane::Signal<bool> onResult;  // before it closes; the back key is a no
    Corvane::Signal<> onShowPrivacy, onShowTos;
    Corvane::Ref<Corvane::Button> acceptBtn, privacyBtn, tosBtn;
    PARTS(acceptBtn, privacyBtn, tosBtn)

    void Back() override;

protected:
    void OnCreated() override;

private:
    void Answer(bool result);
    Corvane::Subscriptions clicks_;
};
VIEW(PopupPrivacy);

// Asks the player to accept how his data are treated and the rules of the game, which he can read first. Closed in any
// other way, it is a no.
class PrivacyPresenter : public PopupPresenter<PopupPrivacy> {
public:
    explicit PrivacyPresenter(Corvane::IViewManager& viewManager) : PopupPresenter(viewManager) {}

    bool Result = false;

protected:
    void OnPresent() override { Result = false; }
    void OnViewOpened() override;
};

}  // namespace Korrund
