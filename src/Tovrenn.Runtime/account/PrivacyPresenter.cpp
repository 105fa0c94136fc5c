/*
 * Passes the player's answer from the popup to PrivacyPresenter::Result, and opens the two legal
 * pages on request. Reading a page sends no answer, so the popup stays open for the decision.
 */
#include "Tovrenn.Runtime/account/PrivacyPresenter.h"

#include "Corvane.Runtime/foundation/System.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"

namespace Korrund {

void PopupPrivacy::OnCreated() {
    clicks_ += acceptBtn->onClick.Connect([this] { Answer(true); });
    clicks_ += privacyBtn->onClick.Connect([this] { onShowPrivacy(); });
    clicks_ += tosBtn->onClick.Connect([this] { onShowTos(); });
}

void PopupPrivacy::Back() {
    if (Interactable()) Answer(false);
}

void PopupPrivacy::Answer(bool result) {
    // Send first, then close: the presenter's connection is kept in untilClosed.
    onResult(result);
    Close();
}

void PrivacyPresenter::OnViewOpened() {
    const auto opens = [](const char* page) {
        // The address is looked up at the tap, not when the popup opens.
        return [page] { System::OpenURL(RemoteConfigManager::GetValue<std::string>(page)); };
    };
    untilClosed += view->onShowPrivacy.Connect(opens("privacy_url"));
    untilClosed += view->onShowTos.Connect(opens("termsofservice_url"));
    untilClosed += view->onResult.Connect([this](bool result) { Result = result; });
}

}  // namespace Korrund
