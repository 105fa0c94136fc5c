/*
 * Passes requests to the service and turns its answers into fixed error words. It keeps no sign-in
 * state of its own, and doesn't refuse a login while another is under way.
 */
#include "Corvane.Social.Runtime/GooglePlayGamesClient.h"

namespace Corvane {

using Answer = SocialService::Answer;

void GooglePlayGamesClient::Login(Succeeded onSuccess, Failed onError, bool silent) {
    const auto answered = [onSuccess = std::move(onSuccess), onError = std::move(onError)](const Answer& answer) {
        // Checked first: an answer that is both cancelled and failed gives "CANCELLED".
        if (answer.isCancelled) return TellIfSet(onError, "CANCELLED");
        if (!answer.error.empty()) return TellIfSet(onError, "ERROR");
        TellIfSet(onSuccess);
    };
    service_->SignIn({.silent = silent}, answered);
}

void GooglePlayGamesClient::GetToken(TokenReceived onSuccess, Failed onError) {
    const auto answered = [onSuccess = std::move(onSuccess), onError = std::move(onError)](const Answer& answer) {
        // The server code serves as the token, so an answer without one is a failure.
        if (!answer.error.empty() || answer.serverCode.empty()) return TellIfSet(onError, "ERROR");
        TellIfSet(onSuccess, answer.serverCode);
    };
    // A timeout reaches the caller as "ERROR" too.
    service_->RefreshToken(SocialService::InTime(answered));
}

}  // namespace Corvane
