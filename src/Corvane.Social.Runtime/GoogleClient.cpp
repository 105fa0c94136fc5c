/*
 * Signs in and keeps what the answer brought: user, identity token and server code. GetToken hands
 * out the identity token as often as it is asked, or a server code just once, after which it signs
 * in anew. Login stores all three before it reports success, and GetToken relies on that.
 */
#include "Corvane.Social.Runtime/GoogleClient.h"

#include <utility>

namespace Corvane {

void GoogleClient::Login(Succeeded onSuccess, Failed onError, bool silent) {
    if (isLoggingIn_) return TellIfSet(onError, "Already login in");
    isLoggingIn_ = true;
    const auto answered = [this, onSuccess = std::move(onSuccess),
                           onError = std::move(onError)](const SocialService::Answer& answer) {
        // Cleared first, so that a callback can start the next login.
        isLoggingIn_ = false;
        if (answer.isCancelled) return TellIfSet(onError, "CANCELLED");
        if (!answer.error.empty()) return TellIfSet(onError, "FAILURE");
        user_ = service_->User();
        identityToken_ = answer.token ? answer.token->text : "";
        serverCode_ = answer.serverCode;
        TellIfSet(onSuccess);
    };
    service_->SignIn({.silent = silent, .wantsServerCode = givesServerCodes_}, answered);
}

void GoogleClient::Logout() {
    service_->SignOut();
    user_ = identityToken_ = serverCode_ = "";
}

void GoogleClient::GetToken(TokenReceived onSuccess, Failed onError) {
    if (!IsAuthenticated()) return TellIfSet(onError, "NOT_AUTHENTICATED");
    if (!givesServerCodes_) return TellIfSet(onSuccess, identityToken_);
    // Empties the member before the callback runs, so that the same code isn't given out twice.
    if (!serverCode_.empty()) return TellIfSet(onSuccess, std::exchange(serverCode_, {}));
    // A new code needs a new sign-in.
    Logout();
    const auto signedIn = [this, onSuccess = std::move(onSuccess), onError] {
        // A sign-in may succeed without bringing a code.
        if (serverCode_.empty()) return TellIfSet(onError, "FAILURE");
        TellIfSet(onSuccess, std::exchange(serverCode_, {}));
    };
    // Logout has emptied user_, so the player stays signed out if this fails.
    Login(signedIn, onError, false);
}

}  // namespace Corvane
