#pragma once

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/account/ITrackingParametersProvider.h"
#include "Tovrenn.Runtime/core/PluginState.h"
#include "base/Owned.h"
#include "base/Signal.h"

namespace Korrund {

// Shows the login, tells the servers what they want to know of the device, and prepares the game for who has logged in.
class LoginState : public PluginState, public ITrackingParametersProvider {
public:
    LoginState() : PluginState("login") {}
    void Begin() override;
    void End() override;
    std::string GetTrackingParameters(const std::string& userId) override;

private:
    void Show(std::shared_ptr<Corvane::PresenterBase> presenter, std::function<void()> onFinished = {});
    Corvane::Routine FindPlayerIp();
    std::string IpServiceUrl() const;
    void UpdateTrackingData();
    void OnLoggedIn();
    void IdentifyPlayer();

    Corvane::Owned<Corvane::PresenterBase> presenter_;
    Corvane::Subscription registration_;  // of the device for push messages
    std::string playerIp_;                // as the internet sees it; empty until it is found
    std::size_t ipServices_ = 0;          // how many have been asked in vain
    Corvane::RoutineHandle ipLookup_;
};

}  // namespace Korrund
