#pragma once

#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// A message with a button that cancels the described action.
class PopupCancel : public PopupMessage {};
VIEW(PopupCancel);

class CancelPresenter : public PopupPresenter<PopupCancel> {
public:
    CancelPresenter(IViewManager& viewManager, std::string message)
        : PopupPresenter(viewManager), model_(std::move(message)) {}

protected:
    void OnViewOpened() override { view->SetMessage(model_); }

private:
    const std::string model_;
};

}  // namespace Korrund
