#pragma once

#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// Covers the whole screen while the player has to wait. It is closed only by the code that opened it.
class PopupLoading : public AnimatorView {
public:
    Ref<Label> loadingMessage;
    PARTS(loadingMessage)

    void SetMessage(const std::string& message) { loadingMessage->SetText(message); }

protected:
    void OnCreated() override { allowBackButton = false; }
};
VIEW(PopupLoading);

class LoadingPresenter : public Presenter<PopupLoading, std::string> {
public:
    LoadingPresenter(IViewManager& viewManager, std::string message) : Presenter(viewManager, std::move(message)) {}

    void SetMessage(std::string message) {
        model = std::move(message);
        if (IsPresenting() && view) view->SetMessage(model);
    }

    // For routines: Show() continues when the screen is visible, and Hide() when it has closed.
    Routine Show() {
        Present();
        co_await *this;
    }
    Routine Hide() {
        Stop();
        while (IsPresenting()) co_await NextFrame();
    }

protected:
    void OnViewOpened() override { view->SetMessage(model); }
};

}  // namespace Korrund
