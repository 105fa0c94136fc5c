#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/PluginState.h"
#include "Tovrenn.Runtime/ui/LoadingCover.h"

namespace Korrund {

// Shows the player what went wrong and leads back to the login. Some errors need no message: a connection lost while
// the game was paused, or an outdated address of the servers.
class ErrorState : public ErrorStateBase {
public:
    void Begin() override;
    void Update(float seconds) override;
    void End() override;

protected:
    void FirstUpdate() override;

private:
    void RefreshConfig();
    void CountVersionMismatch();
    void CheckMaintenance();
    std::string Text() const;
    void ShowMessage();
    void OnMessageClosed();
    void GoToLogin();

    std::string previousError_;  // error of the previous visit
    int visit_ = 0;
    bool requestRelogin_ = false;
    float seconds_ = 0;  // since the state began
    LoadingCover cover_;
    PopupSlot message_;
};

}  // namespace Korrund
