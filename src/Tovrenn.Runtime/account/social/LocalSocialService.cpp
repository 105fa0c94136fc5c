/*
 * Plays the part of a sign-in service with preferences and a popup. A silent request restores the
 * remembered user, any other asks the player, and both end in SetUser and SignedIn. SetUser keeps
 * `user_`, the expiry and the stored preference in step, and tokens are made from `user_` on
 * demand.
 */
#include "Tovrenn.Runtime/account/social/LocalSocialService.h"

#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Loom.h"
#include "Engine/Preferences.h"
#include "FirebaseWrapper.Runtime/device/ServiceLog.h"
#include "Tovrenn.Runtime/account/social/IdentityChooser.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {
namespace {

constexpr double tokenSeconds = 3600;

using Answer = SocialService::Answer;

// Queues the answer instead of calling back from within the request.
void AnswerLater(SocialService::Answered answered, Answer answer) {
    Loom::QueueOnMainThread([answered = std::move(answered), answer = std::move(answer)] { answered(answer); });
}

Answer Failure(const std::string& error) {
    Answer answer;
    answer.error = error;
    return answer;
}

}  // namespace

// The simulated sign-in screen is a popup, so the game isn't covered and `onCovered` isn't called.
void LocalSocialService::Start(Answered started, std::function<void(bool)> /*onCovered*/) {
    isStarted_ = true;
    AnswerLater(std::move(started), {});
}

void LocalSocialService::CountLaunch() {
    ServiceLog::Write(service_, "the game was started");
}

void LocalSocialService::Authenticate(const Request& request, Answered answered) {
    if (request.silent) {
        // As on a phone, the user is set only when the response arrives.
        Loom::QueueOnMainThread([this, answered = std::move(answered)] {
            const std::string remembered = Preferences::GetText(RememberedUser());
            // The text is also empty after a sign-out, because SetUser stores the empty user as
            // well.
            if (remembered.empty()) return answered(Failure("Nobody has signed in here before."));
            SetUser(remembered);
            answered(SignedIn(false));
        });
        return;
    }
    // The exchange sets the flag and tests its old value in one step, so a second request fails
    // while the first popup stays open. Silent requests don't pass here.
    if (std::exchange(isAsking_, true)) return AnswerLater(std::move(answered), Failure("You are already signing in."));
    const auto chosen = [this, withCode = request.wantsServerCode,
                         answered = std::move(answered)](IdentityChooser& asked) {
        // Reset before any answer, so that the receiver may start another sign-in.
        isAsking_ = false;
        if (asked.Fails) return answered(Failure("The sign-in was told to fail."));
        Answer answer;
        // No choice means that the popup was left without one. `Fails` is tested first, since the
        // fail button leaves `Chosen` empty, too.
        answer.isCancelled = asked.Chosen.empty();
        if (answer.isCancelled) return answered(answer);
        SetUser(service_ + "-" + asked.Chosen);
        answered(SignedIn(withCode));
    };
    IViewManager& views = *PluginManager::Instance()->gameInitialization->viewManager;
    chooser_.Show(std::make_shared<IdentityChooser>(views, service_), chosen);
}

void LocalSocialService::SignOut() {
    // This forgets the remembered user as well, so a later silent sign-in fails.
    SetUser("");
}

void LocalSocialService::SetUser(const std::string& user) {
    user_ = user;
    // Each sign-in gives the token a full hour. With an empty user the time has no effect, as
    // CurrentToken then returns nothing.
    tokenExpires_ = Time::Now().AddSeconds(tokenSeconds);
    Preferences::SetText(RememberedUser(), user);
    Preferences::Save();
}

std::optional<SocialService::Token> LocalSocialService::CurrentToken() const {
    if (user_.empty()) return std::nullopt;
    return Token{"token-" + user_, tokenExpires_};
}

Answer LocalSocialService::SignedIn(bool withServerCode) const {
    Answer answer;
    answer.token = CurrentToken();
    if (withServerCode && answer.token) answer.serverCode = answer.token->text;  // the server accepts either token
    return answer;
}

void LocalSocialService::RefreshToken(Answered answered) {
    // Only the expiry moves; the token's text depends on the user alone and stays the same.
    tokenExpires_ = Time::Now().AddSeconds(tokenSeconds);
    // The answer is built now, so a sign-out before its delivery doesn't change it.
    AnswerLater(std::move(answered), SignedIn(true));
}

}  // namespace Korrund
