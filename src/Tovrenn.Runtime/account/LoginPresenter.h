#pragma once

#include "Corvane.Runtime/foundation/CancellationToken.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

class ITrackingParametersProvider;

// Signs in a returning player, or creates a new one, behind the loading screen, whose second half this fills. The
// servers' response arrives as a state of the native library. Errors before that are shown, and the login is tried
// again.
class LoginPresenter : public Presenter<LoadingScreen> {
public:
    LoginPresenter(IViewManager& viewManager, ITrackingParametersProvider& tracking);

    void CancelLoging();  // gives up the running attempt

protected:
    void Setup() override;
    void OnViewOpened() override { SignIn(); }
    void OnDisposing() override;

private:
    void SignIn();
    void FindIdentity();
    void SignInWithSocialToken();
    void SignInAsNewPlayer();
    void GetToken();
    void LogIn(const std::string& token);
    // Returns the error handler of a step, which also ends the step's trace. It ignores errors that arrive after the
    // attempt was cancelled.
    std::function<void(const Error&)> Failing(const char* trace);
    void ShowException(const Error& exception);
    void ShowError(const std::string& id);

    ITrackingParametersProvider& tracking_;
    Owned<CancellationToken> attempt_;  // null when no attempt is running
    bool isWithServers_ = false;        // the servers have the token and will respond
    PopupSlot error_{*this};
};

}  // namespace Korrund
