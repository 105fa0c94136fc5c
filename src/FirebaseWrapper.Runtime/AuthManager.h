#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Corvane.Runtime/foundation/CancellationToken.h"
#include "base/Error.h"
#include "base/Signal.h"

namespace Corvane {

// The identity that the player is signed in with. Its token opens the login to the game servers. Of two callbacks
// exactly one is called, on the main thread.
class AuthManager {
public:
    using Failure = std::function<void(const Error&)>;
    using Cancellation = std::shared_ptr<CancellationToken>;  // null: nobody gives up

    // Calls back when it is known who is signed in. Throws an Error before AppManager is ready.
    static void Init(std::function<void()> callback);
    static std::string UserID();    // empty: nobody is signed in
    static bool WasIdentityLost();  // somebody was signed in before this start, and the device can't read who

    static void SignInAnomymously(std::function<void()> onSuccess, Failure onException, Cancellation token = {});
    static void SignInWithCustomToken(const std::string& customToken, std::function<void()> onSuccess,
                                      Failure onException, Cancellation token = {});
    static void GetToken(std::function<void(const std::string&)> onSuccess, Failure onException, bool refresh);
    static void SignOut();

    static Signal<>& OnUserUpdated();  // another user, or none
    static Signal<>& OnUserLogin();    // somebody else than before
    static Signal<>& OnUserLogout();
    static Signal<>& OnAuthStateChanged();  // after any of these, and when nothing has changed

    static void Reset();  // for tests
};

}  // namespace Corvane
