#pragma once

#include <functional>
#include <string>

namespace Korrund {

// Login through the native library. Each answer only says whether the library takes the attempt; how it went arrives
// through the state callbacks of the application.
class LoginManager {
public:
    static void SetupDll();  // before the library starts

    static bool EnterLoginScreen();
    // `trackingData` is a JSON object.
    static bool UserTokenLogin(const std::string& userToken, const std::string& trackingData);
    // By a typed name or identifier. Only the library of developer builds takes it.
    static bool UserIdLogin(const std::string& userId, const std::string& trackingData);

    static void OnFirebaseAuthStateChanged();  // back to the login
    static void AuthenticateWithFirebase();    // starts the application over
    static void SetReload(std::function<void()> reload);
};

}  // namespace Korrund
