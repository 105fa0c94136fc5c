#include "Tovrenn.Interop/LoginManager.h"

#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/NativeCallback.h"

namespace Korrund {
namespace {

std::function<void()> reloadApplication;

// Unused: the front end follows the login through the application's own state callbacks.
void OnLoginState(std::string_view /*newState*/, std::string_view /*previousState*/) {}

}  // namespace

void LoginManager::SetupDll() {
    NATIVE(SetLoginStateFunction)(NativeCallback<&OnLoginState>);
}

bool LoginManager::EnterLoginScreen() {
    return NATIVE(EnterLoginScreen)();
}

bool LoginManager::UserTokenLogin(const std::string& userToken, const std::string& trackingData) {
    return NATIVE(UserTokenLogin)(userToken.c_str(), trackingData.c_str());
}

bool LoginManager::UserIdLogin(const std::string& userId, const std::string& trackingData) {
    return NATIVE(UserIdLogin)(userId.c_str(), trackingData.c_str());
}

void LoginManager::OnFirebaseAuthStateChanged() {
    EnterLoginScreen();
}

void LoginManager::AuthenticateWithFirebase() {
    if (reloadApplication) reloadApplication();
}

void LoginManager::SetReload(std::function<void()> reload) {
    reloadApplication = std::move(reload);
}

}  // namespace Korrund
