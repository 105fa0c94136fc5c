#include "Tovrenn.Runtime/account/social/LocalSocialService.h"

#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Loom.h"
#include "Engine/Preferences.h"
#include "Tovrenn.Runtime/account/social/IdentityChooser.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {
namespace {

constexpr double tokenSeconds = 3600;

void AnswerLater(SocialService::Answer answer, SocialService::Outcome outcome) {
    Corvane::Loom::QueueOnMainThread([answer = std::move(answer), outcome] { answer(outcome); });
}

}  // namespace

void LocalSocialService::Start(std::function<void()> done) {
    isStarted_ = true;
    Corvane::Loom::QueueOnMainThread(std::move(done));
}

void LocalSocialService::SignIn(bool silent, Answer answer) {
    if (silent) {
        const std::string remembered = Corvane::Preferences::GetText(RememberedUser());
        if (!remembered.empty()) SetUser(remembered);
        return AnswerLater(std::move(answer), remembered.empty() ? Outcome::Failed : Outcome::Success);
    }
    if (!chooser_.IsEmpty()) return AnswerLater(std::move(answer), Outcome::Failed);
    Corvane::IViewManager& views = *PluginManager::Instance()->gameInitialization->viewManager;
    chooser_.Show(
        std::make_shared<IdentityChooser>(views, service_), [this, answer = std::move(answer)](IdentityChooser& asked) {
            if (!asked.Chosen.empty()) SetUser(service_ + "-" + asked.Chosen);
            answer(asked.Fails ? Outcome::Failed : asked.Chosen.empty() ? Outcome::Cancelled : Outcome::Success);
        });
}

void LocalSocialService::SignOut() {
    SetUser("");
}

void LocalSocialService::SetUser(const std::string& user) {
    user_ = user;
    tokenExpires_ = Corvane::Time::Now().AddSeconds(tokenSeconds);
    Corvane::Preferences::SetText(RememberedUser(), user);
}

std::optional<SocialService::Token> LocalSocialService::CurrentToken() const {
    if (user_.empty()) return std::nullopt;
    return Token{"token-" + user_, tokenExpires_};
}

void LocalSocialService::RefreshToken(Answer answer) {
    tokenExpires_ = Corvane::Time::Now().AddSeconds(tokenSeconds);
    AnswerLater(std::move(answer), Outcome::Success);
}

}  // namespace Korrund
