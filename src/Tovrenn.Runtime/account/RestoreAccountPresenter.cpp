#include "Tovrenn.Runtime/account/RestoreAccountPresenter.h"

#include "Tovrenn.Runtime/account/social/SocialPlatformManager.h"

namespace Korrund {

RestoreAccountPresenter::RestoreAccountPresenter(Corvane::IViewManager& viewManager)
    : PopupPresenter(viewManager), restoreFlow_(std::make_shared<RestoreFlow>(viewManager, true)) {
    restoreFlow_->IsInitiateFromRestore = true;
}

void RestoreAccountPresenter::OnViewOpened() {
    untilClosed += view->gpgsButton->onClick.Connect([this] { Restore("gpgs"); });
    untilClosed += view->googleButton->onClick.Connect([this] { Restore("google"); });
    untilClosed += view->facebookButton->onClick.Connect([this] { Restore("facebook"); });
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
