#include "Tovrenn.Runtime/account/PrivacyPresenter.h"

#include "Corvane.Runtime/foundation/System.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"

namespace Korrund {

void PrivacyPresenter::OnViewOpened() {
    const auto opens = [](const char* page) {
        return [page] { Corvane::System::OpenURL(Corvane::RemoteConfigManager::GetValue<std::string>(page)); };
    };
    untilClosed += view->privacyBtn->onClick.Connect(opens("privacy_url"));
    untilClosed += view->tosBtn->onClick.Connect(opens("termsofservice_url"));
    untilClosed += view->acceptBtn->onClick.Connect([this] {
        Result = true;
        Stop();
    });
}

}  // namespace Korrund
