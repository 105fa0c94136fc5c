#include "Tovrenn.Runtime/ui/popups/ExceptionPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"

namespace Korrund {
namespace {

std::string TextOf(const std::exception& exception) {
    if (const auto* numbered = dynamic_cast<const SignInError*>(&exception)) {
        const std::string row = "FIREBASE_EXCEPTION_" + std::to_string(numbered->code);
        std::string text = Localisation::GetLocaleText("gui", row);
        if (text != row) return text;
    }
    return std::string(exception.what()) + "\n";
}

}  // namespace

std::string ExceptionPresenter::FormatException(const std::exception& exception) {
    std::string text;
    if (const auto* several = dynamic_cast<const AggregateError*>(&exception))
        for (const auto& inner : several->inner) text += TextOf(*inner);
    else
        text = TextOf(exception);
    // An exception without a text of its own gets a general message.
    return text.starts_with("Exception") ? Localisation::GetLocaleText("gui", "UNKNOWN_ERROR") : text;
}

void ExceptionPresenter::SetException(const std::exception& exception) {
    model = FormatException(exception);
    if (IsPresenting() && view) view->SetMessage(model);
}

void ExceptionPresenter::OnViewOpened() {
    view->SetMessage(model);
    view->ShowInfo(false);
}

}  // namespace Korrund
