/*
 * Passes each request on to the service and turns its outcome into a success call or an error
 * text.
 */
#include "Tovrenn.Runtime/account/social/GooglePlayGamesClient.h"

namespace Korrund {

using Outcome = SocialService::Outcome;

void GooglePlayGamesClient::Login(Succeeded onSuccess, Failed onError, bool silent) {
    service_->SignIn(silent, [onSuccess = std::move(onSuccess), onError = std::move(onError)](Outcome outcome) {
        if (outcome == Outcome::Success) return TellIfSet(onSuccess);
        TellIfSet(onError, outcome == Outcome::Cancelled ? "CANCELLED" : "ERROR");
    });
}

void GooglePlayGamesClient::GetToken(TokenReceived onSuccess, Failed onError) {
    // The outcome carries no token, so the refreshed one is read back from the service.
    service_->RefreshToken([this, onSuccess = std::move(onSuccess), onError = std::move(onError)](Outcome outcome) {
        const auto token = service_->CurrentToken();
        // A refresh that succeeds but leaves no token text counts as an error, too.
        if (outcome != Outcome::Success || !token || token->text.empty()) return TellIfSet(onError, "ERROR");
        TellIfSet(onSuccess, token->text);
    });
}

}  // namespace Korrund
