#pragma once

#include "Tovrenn.Runtime/account/options/PopupOptions.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class LoadingPresenter;
struct IdentityService;

// The player's switches and language (OptionsPresenter.cpp), and the actions on his account (OptionsAccount.cpp).
// Switches act at once and are saved when the popup closes.
class OptionsPresenter : public PopupPresenter<PopupOptions> {
public:
    explicit OptionsPresenter(const ScreenContext& context);

protected:
    void OnViewOpened() override;
    void OnViewClosed() override;

private:
    void ConnectSwitches();
    void ConnectButtons();

    // OptionsAccount.cpp
    void ConnectAccount();
    void RefreshProfil();
    void OnBind(const IdentityService& service, bool on);
    void Start(Routine change);
    Routine Finish(Routine change);
    Routine LinkWithSocial(const IdentityService* service);
    Routine UnlinkWithSocial(const IdentityService* service);
    void ShowError(const std::string& id);
    void OnDeleteAccount();
    Routine DeleteAccount();

    const std::shared_ptr<LoadingPresenter> loading_;
    PopupSlot popup_{*this}, question_{*this};
    RoutineHandle accountChange_;
};

}  // namespace Korrund
