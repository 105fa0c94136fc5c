#pragma once

#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// Shows an error to the player.
class ExceptionPresenter : public Presenter<PopupMessage, std::string> {
public:
    ExceptionPresenter(IViewManager& viewManager, const std::exception& exception)
        : Presenter(viewManager, FormatException(exception)) {}
    void SetException(const std::exception& exception);

    // The translated text for a numbered error if there is one, otherwise the exception's own text.
    static std::string FormatException(const std::exception& exception);

protected:
    void OnViewOpened() override;
};

}  // namespace Korrund
