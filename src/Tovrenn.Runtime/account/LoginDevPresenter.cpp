#include "Tovrenn.Runtime/account/LoginDevPresenter.h"

#include "Engine/Preferences.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/ITrackingParametersProvider.h"
#include "Tovrenn.Runtime/core/DeviceKeys.h"

namespace Korrund {

using Corvane::Preferences;

bool LoginDevPresenter::IsWanted() {
#ifdef MIREVALE_DEVELOPER
    return SettingsManager::GetNativeValue("typedlogin", false);
#else
    return false;
#endif
}

void LoginDevPresenter::Setup() {
    view->username->SetText(Preferences::GetText(DeviceKeys::Username));
    view->loginUrl->SetText(SettingsManager::GetValue("gameclient", "loginurl", ""));
    untilDisposed += view->loginBtn->onClick.Connect([this] { LogIn(); });
}

void LoginDevPresenter::LogIn() {
    const std::string user = view->username->Text();
    if (user.empty()) return view->errorField->SetText("Empty User Name");
    Preferences::SetText(DeviceKeys::Username, user);
    Preferences::Save();
    if (!LoginManager::UserIdLogin(user, tracking_.GetTrackingParameters(user)))
        return view->errorField->SetText("Failed to Login");
    view->errorField->SetText("");
    view->Block();  // until the servers have answered
}

}  // namespace Korrund
