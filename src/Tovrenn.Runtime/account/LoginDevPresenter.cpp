/*
 * Fills the developers' login window and sends the typed name to the servers. LoginWindow turns a
 * click on its button into onDevLogin, and the presenter answers that signal with LogIn. The name
 * is kept in DeviceKeys, so the window offers it again next time.
 */
#include "Tovrenn.Runtime/account/LoginDevPresenter.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/ITrackingParametersProvider.h"
#include "base/Build.h"

namespace Korrund {

void LoginWindow::OnCreated() {
    allowBackButton = false;
    click_ = LoginBtn->onClick.Connect([this] { onDevLogin(); });
}

bool LoginDevPresenter::IsWanted() {
    // The build is tested first, so the setting has no effect outside developer builds.
    return IsDeveloperBuild() && SettingsManager::GetNativeValue("typedlogin", false);
}

void LoginDevPresenter::Setup() {
    view->SetUsername(DeviceKeys::Username.Get());
    view->SetIsDevLogin(true);
    view->SetError("");
    view->SetLog("");
    view->SetUrl(SettingsManager::GetValue("gameclient", "loginurl", ""));
    untilDisposed += view->onDevLogin.Connect([this] { LogIn(); });
}

void LoginDevPresenter::LogIn() {
    const std::string user = view->Username();
    if (user.empty()) return view->SetError("Empty User Name");
    // Saved before the login is tried, so the name is kept even if the attempt fails.
    DeviceKeys::Username.Set(user);
    Preferences::Save();
    if (!LoginManager::UserIdLogin(user, tracking_.GetTrackingParameters(user)))
        return view->SetError("Failed to Login");
    view->SetError("");
    view->SetLog("Logging in");
    view->Block();  // until the servers have responded
}

}  // namespace Korrund
