/*
 * Takes the player from the loading screen to the game servers, and tries again after each error
 * message. SignIn goes straight to GetToken if AuthManager knows a user; otherwise FindIdentity
 * waits for the social lookup and chooses between its token, a new player and an error. Both kinds
 * of sign-in lead on to GetToken and then to LogIn, which hands the token to the servers. The
 * callbacks hold their own share of attempt_ and don't continue the login once its cancellation is
 * requested.
 */
#include "Tovrenn.Runtime/account/LoginPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "Engine/Loom.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/ITrackingParametersProvider.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "Tovrenn.Runtime/ui/popups/ExceptionPresenter.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

// Names of the login's steps in the performance traces.
constexpr const char* socialTrace = "LOGIN_TOKEN";
constexpr const char* newPlayerTrace = "LOGIN_ANONYMOUS";
constexpr const char* tokenTrace = "LOGIN_FIREBASE_GETTOKEN";
constexpr const char* serversTrace = "LOGIN_USERLOGIN";

// The error is attached while the trace is still running, so that it is recorded with it.
void StopTrace(const char* trace, const std::string& error) {
    PerformanceManager::SetAttribute(trace, "error", error);
    PerformanceManager::StopTrace(trace);
}

}  // namespace

LoginPresenter::LoginPresenter(IViewManager& viewManager, ITrackingParametersProvider& tracking)
    : Presenter(viewManager), tracking_(tracking) {
    closeOnStop = false;  // the next state keeps using this loading screen
}

void LoginPresenter::Setup() {
    view->SetProgression(0.5f);  // the intro has filled the first half of the bar
    view->SetText("");
}

void LoginPresenter::SignIn() {
    const bool isTestBuild = ServiceInitialisation::IsTestBuild();
    AnalyticsManager::SetUserProperty("debug", isTestBuild ? "True" : "False");
    view->SetText(isTestBuild ? SettingsManager::GetValue("gameclient", "loginurl", "")
                              : Localisation::GetLocaleText("gui", "loading_lanterns"));
    // Counted before the test for a running attempt, so this counts the calls of SignIn. A call
    // during an attempt refreshes the text but starts nothing.
    PerformanceManager::IncrementMetric("LOGIN", "try", 1);
    if (attempt_) return;
    view->SetProgression(0.5f);
    // Has to exist before the branches below, because their callbacks take a share of it.
    attempt_ = std::make_shared<CancellationToken>();
    if (AuthManager::UserID().empty())
        FindIdentity();
    else
        GetToken();
}

// Avoids a second account for players who have one already: with a social identity, a new player is created only when
// the account server says that the identity has no account, or when the player has said that the account isn't his. If
// the sign-in service fails or doesn't respond, the player counts as having no identity, or he could never play.
void LoginPresenter::FindIdentity() {
    // A lookup that failed earlier is repeated, so that the wait below doesn't end at once with
    // the old failure.
    AccountManager::RetrySocialProfil();
    // Cancellation also ends the wait, or it could outlast the attempt; the continuation then
    // returns at its first test.
    const auto isKnown = [attempt = attempt_.Shared()] {
        const bool isAsked = SocialPlatformManager::IsLoggingIn() || AccountManager::IsRefreshing();
        return !isAsked || attempt->IsCancellationRequested();
    };
    const auto goOn = [this, attempt = attempt_.Shared()](const Task<bool>&) {
        if (attempt->IsCancellationRequested()) return;
        // The refusal is tested before the token, because the token of the refused account may
        // still be known.
        if (AccountManager::IsSocialIdentityRefused()) return SignInAsNewPlayer();
        if (!AccountManager::SocialLoginToken().empty()) return SignInWithSocialToken();
        const std::string failure = AccountManager::SocialFailure();
        // A failed lookup stops the login only if the player is signed in to the service. With the
        // failure "TIMEOUT" a signed-in player sees that error, while one who isn't signed in
        // becomes a new player.
        if (SocialPlatformManager::IsAuthenticated() && !failure.empty()) return ShowError(failure);
        SignInAsNewPlayer();
    };
    Loom::Until(isKnown).ContinueOnMainThread(goOn);
}

void LoginPresenter::SignInWithSocialToken() {
    PerformanceManager::StartTrace(socialTrace);
    const auto succeeded = [this, attempt = attempt_.Shared()] {
        PerformanceManager::StopTrace(socialTrace);
        if (!attempt->IsCancellationRequested()) GetToken();
    };
    const auto failed = [fail = Failing(socialTrace)](const Error& exception) {
        // The token was refused. The next attempt must fetch a new one.
        if (dynamic_cast<const SignInError*>(&exception)) AccountManager::ForceSocialProfilRefresh();
        // Comes after the refresh, because it shows the message whose closing starts the next
        // attempt.
        fail(exception);
    };
    AuthManager::SignInWithCustomToken(AccountManager::SocialLoginToken(), succeeded, failed, attempt_.Shared());
}

void LoginPresenter::SignInAsNewPlayer() {
    PerformanceManager::StartTrace(newPlayerTrace);
    const auto succeeded = [this, attempt = attempt_.Shared()] {
        PerformanceManager::StopTrace(newPlayerTrace);
        // Logged even when the attempt has been cancelled, because the new player has been created
        // by then.
        AnalyticsManager::LogEvent("login_new");
        if (!attempt->IsCancellationRequested()) GetToken();
    };
    AuthManager::SignInAnomymously(succeeded, Failing(newPlayerTrace), attempt_.Shared());
}

void LoginPresenter::GetToken() {
    view->SetProgression(0.55f);
    PerformanceManager::StartTrace(tokenTrace);
    const auto succeeded = [this, attempt = attempt_.Shared()](const std::string& token) {
        if (attempt->IsCancellationRequested()) return StopTrace(tokenTrace, "Cancelled");
        // An empty token arrives through the success callback, so it has to be turned into an
        // error here.
        if (token.empty()) {
            StopTrace(tokenTrace, "EmptyToken");
            return ShowError("Token is null");
        }
        PerformanceManager::StopTrace(tokenTrace);
        LogIn(token);
    };
    AuthManager::GetToken(succeeded, Failing(tokenTrace), true);
}

void LoginPresenter::LogIn(const std::string& token) {
    PerformanceManager::StartTrace(serversTrace);
    view->SetProgression(0.6f);
    // The empty id stands for the signed-in player. If the servers take the login, the flag stays
    // set and the trace runs on until OnDisposing stops it.
    isWithServers_ = LoginManager::UserTokenLogin(token, tracking_.GetTrackingParameters(""));
    if (isWithServers_) return;
    StopTrace(serversTrace, "Failed");
    ShowError("Failed to UserTokenLogin");
}

// Makes the error handler for one step. It takes its share of attempt_ now, so it must be called
// while an attempt is running. The pointer `trace` is kept until the step ends, so it must point
// to a text that lasts, such as the constants above.
std::function<void(const Error&)> LoginPresenter::Failing(const char* trace) {
    return [this, trace, attempt = attempt_.Shared()](const Error& exception) {
        StopTrace(trace, exception.what());
        if (!attempt->IsCancellationRequested()) ShowException(exception);
    };
}

void LoginPresenter::ShowException(const Error& exception) {
    // The attempt must be dropped before the message closes: SignIn returns early while attempt_
    // is set, so the retry would do nothing.
    CancelLoging();
    AnalyticsManager::LogEvent("login_error", "error", std::string(exception.what()));
    DebugLogger::LogException(exception);
    error_.Show(std::make_shared<ExceptionPresenter>(Views(), exception), [this](ExceptionPresenter&) { SignIn(); });
}

// For failures that come without an exception. The id goes to the analytics unchanged, and the
// player sees its text from the table "gui".
void LoginPresenter::ShowError(const std::string& id) {
    CancelLoging();
    AnalyticsManager::LogEvent("login_error", "error", id);
    error_.Show(std::make_shared<MessagePresenter>(Views(), Localisation::GetLocaleText("gui", id)),
                [this](MessagePresenter&) { SignIn(); });
}

void LoginPresenter::CancelLoging() {
    attempt_ = nullptr;
}

void LoginPresenter::OnDisposing() {
    // The flag is cleared as it is read, so a second call wouldn't stop the trace again. If the
    // login never reached the servers, there is no such trace to stop.
    if (std::exchange(isWithServers_, false)) PerformanceManager::StopTrace(serversTrace);
    CancelLoging();
    Presenter::OnDisposing();
}

}  // namespace Korrund
