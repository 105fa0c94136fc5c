#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupPrivacy : public AnimatorView {
public:
    Signal<bool> onResult;  // sent before the popup closes; false after the back key
    Signal<> onShowPrivacy, onShowTos;
    Ref<Button> acceptBtn, privacyBtn, tosBtn;
    PARTS(acceptBtn, privacyBtn, tosBtn)

    void Back() override;

protected:
    void OnCreated() override;

private:
    void Answer(bool result);
    Subscriptions clicks_;
};
VIEW(PopupPrivacy);

// Asks the player to accept the privacy policy and the terms of service, which he can read first. Closing the popup in
// any other way counts as a refusal.
class PrivacyPresenter : public PopupPresenter<PopupPrivacy> {
public:
    explicit PrivacyPresenter(IViewManager& viewManager) : PopupPresenter(viewManager) {}

    bool Result = false;

protected:
    void OnPresent() override { Result = false; }
    void OnViewOpened() override;
};

}  // namespace Korrund
