#pragma once

#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// Covers the whole screen while the player has to wait. It is closed only by the code that opened it.
class PopupLoading : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Label> loadingMessage;
    PARTS(loadingMessage)

    void SetMessage(const std::string& message) { loadingMessage->SetText(message); }

protected:
    void OnCreated() override { allowBackButton = false; }
};
VIEW(PopupLoading);

class LoadingPresenter : public Corvane::Presenter<PopupLoading, std::string> {
public:
    LoadingPresenter(Corvane::IViewManager& viewManager, std::string message)
        : Presenter(viewManager, std::move(message)) {}

    void SetMessage(std::string message) {
        model = std::move(message);
        if (IsPresenting() && view) view->SetMessage(model);
    }

    // For routines: Show() continues when the screen is visible, and Hide() when it has closed.
    Corvane::Routine Show() {
        Present();
        co_await *this;
    }
    Corvane::Routine Hide() {
        Stop();
        while (IsPresenting()) co_await Corvane::NextFrame();
    }

protected:
    void OnViewOpened() override { view->SetMessage(model); }
};

}  // namespace Korrund
