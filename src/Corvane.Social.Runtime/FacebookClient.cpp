/*
 * Signs the player in through a service that must be started first. Login goes to Start, which
 * leads to SignIn once the service runs; both report through one `ended` callback, whose word is
 * empty after success. GetToken signs in if needed, then gives the current token or has one that
 * is about to expire renewed. The callbacks hold `this`, so the client must outlive its requests.
 */
#include "Corvane.Social.Runtime/FacebookClient.h"

#include "Engine/Engine.h"

namespace Corvane {
namespace {

using Answer = SocialService::Answer;

constexpr int startTries = 3;
constexpr double shortestLife = 10;  // seconds for which a token must still be valid to reach the account server

// A token with an empty text counts as missing.
bool IsSet(const std::optional<SocialService::Token>& token) {
    return token && !token->text.empty();
}

}  // namespace

void FacebookClient::Login(Succeeded onSuccess, Failed onError, bool /*silent*/) {
    if (isLoggingIn_) return TellIfSet(onError, "Already logging in Facebook");
    isLoggingIn_ = true;
    const auto ended = [this, onSuccess = std::move(onSuccess), onError = std::move(onError)](const std::string& word) {
        // Cleared before the callbacks run, so that one of them can log in again.
        isLoggingIn_ = false;
        word.empty() ? TellIfSet(onSuccess) : TellIfSet(onError, word);
    };
    Start(ended, startTries);
}

void FacebookClient::Start(Ended ended, int triesLeft) {
    // Asked before the tries are counted, so that a successful last try still signs in with
    // triesLeft at 0.
    if (service_->IsStarted()) return SignIn(std::move(ended));
    if (triesLeft == 0) return ended("FAILURE");
    const auto started = [this, ended = std::move(ended), triesLeft](const Answer& answer) {
        // An error, also a timeout, ends the login at once. Only an answer without error that
        // leaves the service unstarted uses up one of the three tries.
        if (!answer.error.empty()) return ended(answer.error);
        if (service_->IsStarted()) service_->CountLaunch();
        Start(ended, triesLeft - 1);
    };
    // Pauses the game while the service's screens cover it.
    const auto onCovered = [](bool isCovered) { Clock::SetTimeScale(isCovered ? 0 : 1); };
    service_->Start(SocialService::InTime(started), onCovered);
}

void FacebookClient::SignIn(Ended ended) {
    service_->SignIn({.permissions = Permissions}, [ended = std::move(ended)](const Answer& answer) {
        // Cancelling counts as success if the answer still carries a token. An error goes before
        // both.
        const bool isRefused = answer.isCancelled && !IsSet(answer.token);
        ended(answer.error.empty() && isRefused ? "CANCELLED" : answer.error);
    });
}

void FacebookClient::Logout() {
    if (!IsAuthenticated()) return;
    service_->SignOut();
    Friends.clear();
}

void FacebookClient::GetToken(TokenReceived onSuccess, Failed onError) {
    if (!IsAuthenticated()) {
        const auto signedIn = [this, onSuccess = std::move(onSuccess), onError] {
            // Asks again, since GetToken would start another login for as long as the service
            // names no user.
            if (IsAuthenticated()) return GetToken(onSuccess, onError);
            TellIfSet(onError, "NOT_AUTHENTICATED");
        };
        return Login(signedIn, onError, false);
    }
    const auto token = service_->CurrentToken();
    if (!token) return TellIfSet(onError, "NOT_AUTHENTICATED");
    // A token with 8 seconds left is renewed, one with 12 is handed out.
    if (token->expires < Time::Now().AddSeconds(shortestLife))
        return RefreshToken(std::move(onSuccess), std::move(onError));
    TellIfSet(onSuccess, token->text);
}

void FacebookClient::RefreshToken(TokenReceived onSuccess, Failed onError) {
    const auto refreshed = [onSuccess = std::move(onSuccess), onError = std::move(onError)](const Answer& answer) {
        if (!answer.error.empty()) return TellIfSet(onError, answer.error);
        // A cancelled sign-in may leave an earlier, valid token.
        const bool isOver = answer.isCancelled && answer.token && answer.token->expires <= Time::Now();
        if (!IsSet(answer.token) || isOver) return TellIfSet(onError, "CANCELLED");
        TellIfSet(onSuccess, answer.token->text);
    };
    service_->RefreshToken(SocialService::InTime(refreshed));
}

}  // namespace Corvane
