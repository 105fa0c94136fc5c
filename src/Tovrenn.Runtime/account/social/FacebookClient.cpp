/*
 * Signs the player in and hands out access tokens, with results passed to callbacks. Login starts
 * the service if necessary, with a limited number of tries, and then signs in. GetToken builds on
 * it: it logs in first if nobody is signed in, and refreshes a token that is about to expire.
 * Errors reach the caller as short words.
 */
#include "Tovrenn.Runtime/account/social/FacebookClient.h"

namespace Korrund {
namespace {

using Outcome = SocialService::Outcome;

constexpr int startTries = 3;
constexpr double shortestLife = 10;  // seconds that a token must still hold to reach the account server

}  // namespace

void FacebookClient::Login(Succeeded onSuccess, Failed onError, bool /*silent*/) {
    if (isLoggingIn_) return TellIfSet(onError, "Already logging in Facebook");
    isLoggingIn_ = true;
    Start(std::move(onSuccess), std::move(onError), startTries);
}

void FacebookClient::Start(Succeeded onSuccess, Failed onError, int triesLeft) {
    // Checked before the tries, so a third start that succeeds still counts although triesLeft is
    // then 0.
    if (service_->IsStarted()) return SignIn(std::move(onSuccess), std::move(onError));
    if (triesLeft == 0) {
        isLoggingIn_ = false;
        return TellIfSet(onError, "FAILURE");
    }
    service_->Start([this, onSuccess = std::move(onSuccess), onError = std::move(onError), triesLeft] {
        Start(onSuccess, onError, triesLeft - 1);
    });
}

void FacebookClient::SignIn(Succeeded onSuccess, Failed onError) {
    service_->SignIn(false, [this, onSuccess = std::move(onSuccess), onError = std::move(onError)](Outcome outcome) {
        // Cleared before the callbacks run, so that one of them can call Login again.
        isLoggingIn_ = false;
        if (outcome == Outcome::Failed) return TellIfSet(onError, "FAILURE");
        // Who was signed in before and cancels still is.
        if (outcome == Outcome::Cancelled && !service_->CurrentToken()) return TellIfSet(onError, "CANCELLED");
        TellIfSet(onSuccess);
    });
}

void FacebookClient::Logout() {
    if (IsAuthenticated()) service_->SignOut();
}

void FacebookClient::GetToken(TokenReceived onSuccess, Failed onError) {
    if (!IsAuthenticated()) {
        // onError is copied here because Login needs it too. The second check of IsAuthenticated
        // stops GetToken from logging in over and over when a login reports success without a
        // user.
        const auto signedIn = [this, onSuccess = std::move(onSuccess), onError] {
            if (IsAuthenticated()) return GetToken(onSuccess, onError);
            TellIfSet(onError, "NOT_AUTHENTICATED");
        };
        return Login(signedIn, onError, false);
    }
    const auto token = service_->CurrentToken();
    if (!token) return TellIfSet(onError, "NOT_AUTHENTICATED");
    // A token with 8 seconds left is refreshed, one with 15 is handed out as it is.
    if (token->expires < Corvane::Time::Now().AddSeconds(shortestLife))
        return RefreshToken(std::move(onSuccess), std::move(onError));
    TellIfSet(onSuccess, token->text);
}

void FacebookClient::RefreshToken(TokenReceived onSuccess, Failed onError) {
    service_->RefreshToken([this, onSuccess = std::move(onSuccess), onError = std::move(onError)](Outcome outcome) {
        if (outcome == Outcome::Failed) return TellIfSet(onError, "FAILURE");
        const auto token = service_->CurrentToken();
        // A cancelled refresh isn't an error by itself: the current token still serves if it has
        // text and hasn't expired. The ten seconds of shortestLife aren't demanded here.
        const bool isUsable = token && !token->text.empty() && token->expires > Corvane::Time::Now();
        if (!isUsable) return TellIfSet(onError, "CANCELLED");
        TellIfSet(onSuccess, token->text);
    });
}

}  // namespace Korrund
