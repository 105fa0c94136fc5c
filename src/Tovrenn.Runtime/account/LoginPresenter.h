#pragma once

#include "Corvane.Runtime/foundation/CancellationToken.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

class ITrackingParametersProvider;

// Signs in who was here before, or a new player, behind the loading screen, whose second half it fills. How the servers
// answer to that arrives as a state of the native library. What goes wrong before is told, and tried again.
class LoginPresenter : public Corvane::Presenter<LoadingScreen> {
public:
    LoginPresenter(Corvane::IViewManager& viewManager, ITrackingParametersProvider& tracking);

    void CancelLoging();  // the running attempt leads nowhere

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
    // The end of a step: it is over in the traces. Services answer also when nobody waits any more.
    std::function<void(const Corvane::Error&)> Failing(const char* trace);
    void ShowException(const Corvane::Error& exception);
    void ShowError(const std::string& id);

    ITrackingParametersProvider& tracking_;
    Corvane::Owned<Corvane::CancellationToken> attempt_;  // none: nothing is under way
    bool isWithServers_ = false;                          // they have the token, and will answer
    Corvane::PopupSlot error_{*this};
};

}  // namespace Korrund
