#pragma once

#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// Tells the player what went wrong.
class ExceptionPresenter : public Corvane::Presenter<PopupMessage, std::string> {
public:
    ExceptionPresenter(Corvane::IViewManager& viewManager, const std::exception& exception)
        : Presenter(viewManager, FormatException(exception)) {}
    void SetException(const std::exception& exception);

    // The text for a numbered error where the tables have one, else its own.
    static std::string FormatException(const std::exception& exception);

protected:
    void OnViewOpened() override;
};

}  // namespace Korrund
