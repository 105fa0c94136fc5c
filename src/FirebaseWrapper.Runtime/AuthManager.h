#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Corvane.Runtime/foundation/CancellationToken.h"
#include "base/Error.h"
#include "base/Signal.h"

namespace Corvane {

// The signed-in identity of the player. Its token is needed for the login to the game servers. Exactly one of two
// callbacks is called, on the main thread.
class AuthManager {
public:
    using Failure = std::function<void(const Error&)>;
    using Cancellation = std::shared_ptr<CancellationToken>;  // null: the request can't be cancelled

    // Calls back when the signed-in user is known. Throws an Error before AppManager is ready.
    static void Init(std::function<void()> callback);
    static std::string UserID();    // empty: not signed in
    static bool WasIdentityLost();  // a user was signed in before this start, but the stored identity can't be read

    static void SignInAnomymously(std::function<void()> onSuccess, Failure onException, Cancellation token = {});
    static void SignInWithCustomToken(const std::string& customToken, std::function<void()> onSuccess,
                                      Failure onException, Cancellation token = {});
    static void GetToken(std::function<void(const std::string&)> onSuccess, Failure onException, bool refresh);
    static void SignOut();

    static Signal<>& OnUserUpdated();  // the user has changed or signed out
    static Signal<>& OnUserLogin();    // a different user has signed in
    static Signal<>& OnUserLogout();
    static Signal<>& OnAuthStateChanged();  // sent after each of the above, and when the same user signs in again

    static void Reset();  // for tests
};

}  // namespace Corvane
