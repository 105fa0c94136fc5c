#pragma once

#include <functional>
#include <string>

namespace Korrund {

// Login through the native library. The functions return whether the library accepts the attempt; its outcome arrives
// through the application's state callbacks.
class LoginManager {
public:
    static void SetupDll();  // call it before the library starts

    static bool EnterLoginScreen();
    // `trackingData` is a JSON object.
    static bool UserTokenLogin(const std::string& userToken, const std::string& trackingData);
    // Login by a typed name or identifier. Only the library of developer builds accepts it.
    static bool UserIdLogin(const std::string& userId, const std::string& trackingData);

    static void OnFirebaseAuthStateChanged();  // leads back to the login
    static void AuthenticateWithFirebase();    // restarts the application's states
    static void SetReload(std::function<void()> reload);
};

}  // namespace Korrund
