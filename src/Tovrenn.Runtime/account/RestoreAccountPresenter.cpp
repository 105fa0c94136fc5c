#include "Tovrenn.Runtime/account/RestoreAccountPresenter.h"

#include "Tovrenn.Runtime/account/social/SocialPlatformManager.h"

namespace Korrund {

void PopupRestoreAccount::OnCreated() {
    clicks_ += microsoftButton->onClick.Connect([this] { onRestoreMicrosoft(); });
    clicks_ += gameCenterButton->onClick.Connect([this] { onRestoreGameCenter(); });
    clicks_ += facebookButton->onClick.Connect([this] { onRestoreFacebook(); });
    clicks_ += gpgsButton->onClick.Connect([this] { onRestoreGPGS(); });
    clicks_ += googleButton->onClick.Connect([this] { onRestoreGoogle(); });
    clicks_ += appleIdButton->onClick.Connect([this] { onRestoreAppleId(); });
    for (const auto& shown : {googleButton, gpgsButton}) shown->Object().SetActive(true);
    for (const auto& hidden : {gameCenterButton, microsoftButton, appleIdButton}) hidden->Object().SetActive(false);
}

RestoreAccountPresenter::RestoreAccountPresenter(Corvane::IViewManager& viewManager)
    : PopupPresenter(viewManager), restoreFlow_(std::make_shared<RestoreFlow>(viewManager, true)) {
    restoreFlow_->IsInitiateFromRestore = true;
}

void RestoreAccountPresenter::OnViewOpened() {
    untilClosed += view->onRestoreFacebook.Connect([this] { Restore("facebook"); });
    untilClosed += view->onRestoreGPGS.Connect([this] { Restore("gpgs"); });
    untilClosed += view->onRestoreGoogle.Connect([this] { Restore("google"); });
}

void RestoreAccountPresenter::Restore(const std::string& service) {
    // The service asks again who the player is.
    if (ISocialPlatform* client = SocialPlatformManager::GetClient(service)) client->Logout();
    if (restoreFlow_->IsRunning()) return;
    restoreFlow_->Service = service;
    restoreFlow_->Execute({}, {});
}

void RestoreAccountPresenter::OnDisposing() {
    PopupPresenter::OnDisposing();
    restoreFlow_ = nullptr;
}

}  // namespace Korrund
