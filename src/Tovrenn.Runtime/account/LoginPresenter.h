#pragma once

#include "Corvane.Runtime/foundation/CancellationToken.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

class ITrackingParametersProvider;

// Signs in who was here before, or a new player, behind the loading screen. How the servers answer to that arrives as a
// state of the native library.
class LoginPresenter : public Corvane::Presenter<LoadingScreen> {
public:
    LoginPresenter(Corvane::IViewManager& viewManager, ITrackingParametersProvider& tracking);

protected:
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    void SignIn();
    void GetToken();
    void OnToken(const std::string& token);
    void ShowError(const Corvane::Error& exception);
    // Services answer also when this presenter is gone: then nothing is called.
    template <class Answer>
    std::function<void(const Answer&)> WhileShown(void (LoginPresenter::*call)(const Answer&)) {
        return [this, call, attempt = attempt_.Shared()](const Answer& answer) {
            if (!attempt->IsCancellationRequested()) (this->*call)(answer);
        };
    }

    ITrackingParametersProvider& tracking_;
    Corvane::Owned<Corvane::CancellationToken> attempt_ = std::make_shared<Corvane::CancellationToken>();
    Corvane::PopupSlot error_{*this};
};

}  // namespace Korrund
