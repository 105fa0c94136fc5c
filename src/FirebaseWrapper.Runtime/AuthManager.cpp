/*
 * Holds the signed-in user and turns changes of the local identity into signals. Init creates the
 * one LocalIdentity and connects to it; its state changes then run through AuthStateChanged, which
 * compares the users and sends the matching signals. The sign-in and token requests share
 * ProcessOperation, which starts a task and answers through callbacks. Until Init has run, these
 * requests end in onException. The state lives in one static AuthState, whose signals keep their
 * connections through Reset.
 */
#include "FirebaseWrapper.Runtime/AuthManager.h"

#include "FirebaseWrapper.Runtime/AppManager.h"
#include "FirebaseWrapper.Runtime/device/LocalIdentity.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

using UserPtr = std::shared_ptr<const LocalIdentity::User>;

struct AuthState {
    Signal<> onUserUpdated, onUserLogin, onUserLogout, onAuthStateChanged;
    std::shared_ptr<LocalIdentity> identity;
    UserPtr currentUser;
    Subscription stateChanged;

    void SetCurrentUser(UserPtr user) {
        // Set before the signal is sent, so that handlers already read the new user through
        // UserID.
        currentUser = std::move(user);
        LOG(currentUser ? "A user is signed in" : "User is NULL");  // the log must not contain the user's identity
        onUserUpdated();
    }
    void AuthStateChanged() {
        // Compares pointers, so a new object counts as an update even with the same id. From id
        // "7" to another object with id "7", onUserUpdated is sent without onUserLogin; from "7"
        // to "8" both are sent, with no onUserLogout in between. `previous` is taken here because
        // SetCurrentUser overwrites currentUser.
        const UserPtr user = identity->CurrentUser(), previous = currentUser;
        if (user == previous) {
            LOG("User has not changed");
        } else {
            SetCurrentUser(user);
            if (!user) onUserLogout();
            if (user && (!previous || previous->id != user->id)) onUserLogin();
        }
        onAuthStateChanged();
    }
};

AuthState& Auth() {
    static AuthState state;
    return state;
}

LocalIdentity& SignedIn() {
    if (!Auth().identity) throw Error("AuthManager has not been initialized");
    return *Auth().identity;
}

using Success = std::function<void(const std::string& token)>;

void ProcessOperation(const std::function<Task<std::string>()>& start, Success onSuccess,
                      AuthManager::Failure onException, const AuthManager::Cancellation& token) {
    const auto cancelled = [token] { return token && token->IsCancellationRequested(); };
    if (cancelled()) return onException(Cancelled());
    const auto report = [cancelled, onSuccess = std::move(onSuccess), onException](const Task<std::string>& operation) {
        // Asked a second time, since the token may be cancelled while the task runs; the result is
        // then dropped.
        if (cancelled()) return onException(Cancelled());
        std::string result;
        try {
            result = operation.Result();
        } catch (const Error& error) {
            return onException(error);
        }
        // Stands outside the try block above, so that an Error thrown by the receiver isn't
        // reported there as a failure of the operation.
        onSuccess(result);
    };
    try {
        start().ContinueOnMainThread(report);
    } catch (const Error& error) {
        // Reached when `start` itself throws, as SignedIn does before Init, or
        // SignInWithCustomToken for an empty token.
        onException(error);
    }
}

Success WithoutToken(std::function<void()> onSuccess) {
    return [onSuccess = std::move(onSuccess)](const std::string&) { onSuccess(); };
}

}  // namespace

void AuthManager::Init(std::function<void()> callback) {
    AuthState& state = Auth();
    if (!AppManager::Initialized()) throw Error("You need to initialized FirebaseManager before any services");
    if (!state.identity) {
        state.identity = std::make_shared<LocalIdentity>();
        state.stateChanged = state.identity->onStateChanged.Connect([&state] { state.AuthStateChanged(); });
        // Takes over the user that the new identity already holds, before the callback runs.
        state.AuthStateChanged();
    }
    callback();
}

std::string AuthManager::UserID() {
    return Auth().currentUser ? Auth().currentUser->id : "";
}

bool AuthManager::WasIdentityLost() {
    return Auth().identity && Auth().identity->WasLost();
}

void AuthManager::SignInAnomymously(std::function<void()> onSuccess, Failure onException, Cancellation token) {
    ProcessOperation([] { return SignedIn().SignIn(""); }, WithoutToken(std::move(onSuccess)), std::move(onException),
                     token);
}

void AuthManager::SignInWithCustomToken(const std::string& customToken, std::function<void()> onSuccess,
                                        Failure onException, Cancellation token) {
    const auto signIn = [&] {
        if (customToken.empty()) throw Error("The token is empty");  // an empty token would create a new user
        return SignedIn().SignIn(customToken);
    };
    ProcessOperation(signIn, WithoutToken(std::move(onSuccess)), std::move(onException), token);
}

void AuthManager::GetToken(std::function<void(const std::string&)> onSuccess, Failure onException, bool refresh) {
    ProcessOperation([&] { return SignedIn().GetToken(refresh); }, std::move(onSuccess), std::move(onException), {});
}

void AuthManager::SignOut() {
    if (Auth().identity) Auth().identity->SignOut();
}

Signal<>& AuthManager::OnUserUpdated() {
    return Auth().onUserUpdated;
}
Signal<>& AuthManager::OnUserLogin() {
    return Auth().onUserLogin;
}
Signal<>& AuthManager::OnUserLogout() {
    return Auth().onUserLogout;
}
Signal<>& AuthManager::OnAuthStateChanged() {
    return Auth().onAuthStateChanged;
}

void AuthManager::Reset() {
    // Ended before the identity goes, so this cleanup sends no signals.
    Auth().stateChanged.End();
    Auth().identity = nullptr;
    Auth().currentUser = nullptr;
}

}  // namespace Corvane
