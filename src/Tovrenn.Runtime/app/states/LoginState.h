#pragma once

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/account/ITrackingParametersProvider.h"
#include "Tovrenn.Runtime/core/PluginState.h"
#include "base/Owned.h"
#include "base/Signal.h"

namespace Korrund {

// Shows the login, sends the servers their tracking data about the device, and prepares the game for the player who has
// logged in.
class LoginState : public PluginState, public ITrackingParametersProvider {
public:
    LoginState() : PluginState("login") {}
    void Begin() override;
    void End() override;
    std::string GetTrackingParameters(const std::string& userId) override;

private:
    void Show(std::shared_ptr<PresenterBase> presenter, std::function<void()> onFinished = {});
    Routine FindPlayerIp();
    std::string IpServiceUrl() const;
    void UpdateTrackingData();
    void OnLoggedIn();
    void IdentifyPlayer();

    Owned<PresenterBase> presenter_;
    Subscription registration_;   // registration of the device for push messages
    std::string playerIp_;        // public address; empty until it is known
    std::size_t ipServices_ = 0;  // number of services that have failed so far
    RoutineHandle ipLookup_;
};

}  // namespace Korrund
