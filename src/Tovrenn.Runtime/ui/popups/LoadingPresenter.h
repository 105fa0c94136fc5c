#pragma once

#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// Takes the whole screen while the player has to wait. Only who opened it closes it.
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

    // For routines, which go on when the player sees it, and when he no longer does.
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
