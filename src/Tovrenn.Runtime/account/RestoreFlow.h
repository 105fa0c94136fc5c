#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/ui/UIFlow.h"

namespace Korrund {

class LoadingPresenter;

// Moves this device to the account that a social identity belongs to: signs the player in with the service, shows him
// the account, asks for confirmation, and returns the game to its login, which enters that account.
//
// The error is the text that the player reads, or "CANCELLED_BY_USER" when he has declined.
class RestoreFlow : public UIFlow {
public:
    RestoreFlow(IViewManager& viewManager,
                bool showErrors);  // showErrors = false: the caller shows the errors
    ~RestoreFlow() override;

    std::string Service;                 // "google", "facebook" or "gpgs"
    bool IsInitiateFromRestore = false;  // false: the player wanted to link the identity to his account

protected:
    void OnStart(std::stop_token token) override;
    void OnDisposing() override;

private:
    Routine Run(std::stop_token token);
    Routine Restore();
    Routine ShowLoading(const char* text);
    Routine ShowPopup(std::shared_ptr<PresenterBase> popup);    // ends when the popup has closed
    Routine Ask(std::string question, const char* scene = "");  // throws Cancelled unless the answer is yes

    const bool showErrors_;
    Owned<LoadingPresenter> loading_;
    PopupSlot popup_;  // shows a question or the error
};

}  // namespace Korrund
