/*
 * Wraps a sign-in service in callbacks and keeps the signed-in user's id in `user_`, the sole sign
 * that somebody is logged in.
 */
#include "Tovrenn.Runtime/account/social/GoogleClient.h"

namespace Korrund {

using Outcome = SocialService::Outcome;

void GoogleClient::Login(Succeeded onSuccess, Failed onError, bool silent) {
    // A second call meanwhile fails at once and leaves the running sign-in alone.
    if (isLoggingIn_) return TellIfSet(onError, "Already login in");
    isLoggingIn_ = true;
    service_->SignIn(silent, [this, onSuccess = std::move(onSuccess), onError = std::move(onError)](Outcome outcome) {
        // Reset before a callback runs, so that the callback may call Login again.
        isLoggingIn_ = false;
        if (outcome != Outcome::Success)
            return TellIfSet(onError, outcome == Outcome::Cancelled ? "CANCELLED" : "FAILURE");
        user_ = service_->User();
        TellIfSet(onSuccess);
    });
}

void GoogleClient::Logout() {
    service_->SignOut();
    user_.clear();
}

void GoogleClient::GetToken(TokenReceived onSuccess, Failed onError) {
    const auto token = user_.empty() ? std::nullopt : service_->CurrentToken();
    if (!token) return TellIfSet(onError, "NOT_AUTHENTICATED");
    TellIfSet(onSuccess, token->text);
}

}  // namespace Korrund
