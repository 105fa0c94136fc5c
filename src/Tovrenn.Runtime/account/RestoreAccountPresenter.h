#pragma once

#include "Tovrenn.Runtime/account/RestoreFlow.h"
#include "Tovrenn.Runtime/account/ServicesView.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupRestoreAccount : public ServicesView {
public:
    Signal<> onRestoreGPGS, onRestoreGoogle, onRestoreFacebook;
    Signal<> onRestoreGameCenter, onRestoreAppleId, onRestoreMicrosoft;

protected:
    void OnCreated() override;
};
VIEW(PopupRestoreAccount);

// Lists the services through which an account can be found. It stays open until the game returns to its login.
class RestoreAccountPresenter : public PopupPresenter<PopupRestoreAccount> {
public:
    explicit RestoreAccountPresenter(IViewManager& viewManager);

protected:
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    void Restore(const std::string& service);

    Owned<RestoreFlow> restoreFlow_;
};

}  // namespace Korrund
