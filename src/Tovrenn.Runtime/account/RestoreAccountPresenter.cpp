/*
 * Turns a tap on a service into a run of RestoreFlow for that service. The popup only raises
 * signals; the presenter connects them while the view is open and funnels them into Restore. One
 * flow object serves all attempts, so its Service must be set before each Execute.
 */
#include "Tovrenn.Runtime/account/RestoreAccountPresenter.h"

#include "Corvane.Social.Runtime/SocialPlatformManager.h"

namespace Korrund {

void PopupRestoreAccount::OnCreated() {
    RaiseOnTap(gpgsButton, onRestoreGPGS);
    RaiseOnTap(googleButton, onRestoreGoogle);
    RaiseOnTap(facebookButton, onRestoreFacebook);
    RaiseOnTap(gameCenterButton, onRestoreGameCenter);
    RaiseOnTap(appleIdButton, onRestoreAppleId);
    RaiseOnTap(microsoftButton, onRestoreMicrosoft);
}

RestoreAccountPresenter::RestoreAccountPresenter(IViewManager& viewManager)
    : PopupPresenter(viewManager), restoreFlow_(std::make_shared<RestoreFlow>(viewManager, true)) {
    // Makes the flow ask the "restore_account" question instead of the one for linking.
    restoreFlow_->IsInitiateFromRestore = true;
}

void RestoreAccountPresenter::OnViewOpened() {
    untilClosed += view->onRestoreGPGS.Connect([this] { Restore("gpgs"); });
    untilClosed += view->onRestoreGoogle.Connect([this] { Restore("google"); });
    untilClosed += view->onRestoreFacebook.Connect([this] { Restore("facebook"); });
}

void RestoreAccountPresenter::Restore(const std::string& service) {
    // Logs out first, so that the service lets the player choose an identity again.
    if (auto* client = SocialPlatformManager::GetClient(service)) client->Logout();
    // A running flow still reads Service, so it must not be changed before that flow has ended.
    if (restoreFlow_->IsRunning()) return;
    restoreFlow_->Service = service;
    restoreFlow_->Execute({}, {});
}

void RestoreAccountPresenter::OnDisposing() {
    PopupPresenter::OnDisposing();
    restoreFlow_ = nullptr;
}

}  // namespace Korrund
