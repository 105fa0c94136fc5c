#pragma once

#include "Tovrenn.Runtime/account/PopupSecureAccount.h"
#include "Tovrenn.Runtime/account/RestoreFlow.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class IWeb3Manager;
class LoadingPresenter;

// Links the player's account to an identity, so that he can find it again without this device. Where the remote
// configuration says so, it connects his wallet instead. It closes when that is done.
class SecureAccountPresenter : public PopupPresenter<PopupSecureAccount> {
public:
    using Settings = SecureAccountSettings;

    // A session without wallets has no `web3`: then the services are offered.
    SecureAccountPresenter(IViewManager& viewManager, IWeb3Manager* web3, Settings settings);

protected:
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;

private:
    Routine LinkToService(std::string service);
    Routine Link(std::string service);
    Routine ConnectWallet();

    IWeb3Manager* const web3_;
    const Settings settings_;
    const std::shared_ptr<LoadingPresenter> loading_;
    PopupSlot message_{*this};
    Owned<RestoreFlow> restoreFlow_;  // runs when the identity belongs to another account
    RoutineHandle linking_, connecting_;
};

}  // namespace Korrund
