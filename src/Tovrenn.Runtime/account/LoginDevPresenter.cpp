#include "Tovrenn.Runtime/account/LoginDevPresenter.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/ITrackingParametersProvider.h"

namespace Korrund {

using Corvane::DeviceKeys;

bool LoginDevPresenter::IsWanted() {
#ifdef MIREVALE_DEVELOPER
    return SettingsManager::GetNativeValue("typedlogin", false);
#else
    return false;
#endif
}

void LoginDevPresenter::Setup() {
    view->username->SetText(DeviceKeys::Username.Get());
    view->loginUrl->SetText(SettingsManager::GetValue("gameclient", "loginurl", ""));
    untilDisposed += view->loginBtn->onClick.Connect([this] { LogIn(); });
}

void LoginDevPresenter::LogIn() {
    const std::string user = view->username->Text();
    if (user.empty()) return view->errorField->SetText("Empty User Name");
    DeviceKeys::Username.Set(user);
    Corvane::Preferences::Save();
    if (!LoginManager::UserIdLogin(user, tracking_.GetTrackingParameters(user)))
        return view->errorField->SetText("Failed to Login");
    view->errorField->SetText("");
    view->logField->SetText("Logging in");
    view->Block();  // until the servers have answered
}

}  // namespace Korrund
