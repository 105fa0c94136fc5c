/*
 * Loads texts and services behind the first loading screen and then leads the player to the login.
 * When the loader ends, OnLoaded either shows the failure and quits, or goes on through the notice
 * about a lost identity and the question for consent. Both ways through the consent check meet in
 * ConsentAccepted, which starts the account services and leaves the intro. The steps are chained
 * by the callbacks of the popups, so each begins when the one before has closed.
 */
#include "Tovrenn.Runtime/account/IntroLoadingPresenter.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/LocalizerFactories.h"
#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/PrivacyPresenter.h"
#include "Tovrenn.Runtime/account/social/LocalSocialService.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"
#include "base/DebugLogger.h"

namespace Korrund {

namespace {

constexpr float longestLoading = 60;  // seconds

// Lasts only after a long absence.
class AwaitServers : public LoadingOperation {
    void Update() override {
        const float caughtUp = DllUtil::CaughtUp();
        SetProgress(caughtUp);
        if (caughtUp >= 1) SetDone();
    }
};

}  // namespace

IntroLoadingPresenter::IntroLoadingPresenter(IViewManager& viewManager, std::shared_ptr<IAssetLoader> assetLoader)
    : Presenter(viewManager),
      texts_(Localisation::Init(PlayerPrefsManager::DefaultLanguage(),
                                std::make_unique<XmlLocalizerFactory>(std::move(assetLoader), "texts/"))) {
    closeOnStop = false;  // the login keeps using this loading screen
}

void IntroLoadingPresenter::Setup() {
    CompoundLoader::Stages stages{{texts_, services_, std::make_shared<AwaitServers>()}};
    loader_ = std::make_shared<CompoundLoader>(std::move(stages), longestLoading);
    loader_->onProgress = [this] { ShowProgress(loader_->Progress()); };
    view->SetProgression(0);
}

void IntroLoadingPresenter::ShowProgress(float progress) {
    // The loader's whole range fills half of the bar: 0.5 is shown as 0.25, and 1 as 0.5, which is
    // where LoginPresenter goes on.
    view->SetProgression(progress / 2);
    // The text can be looked up only when the texts have loaded without an error; until then the
    // label is left as it is.
    if (texts_->Done() && !texts_->IsFaulted()) view->SetText(Localisation::GetLocaleText("gui", "loading_lanterns"));
}

void IntroLoadingPresenter::OnViewOpened() {
    // The loader may finish after this presenter is gone. The weak pointer is tested first,
    // because calling IsPresenting on a destroyed object would be invalid.
    loader_->Run([weak = weak_from_this(), this] {
        if (!weak.expired() && IsPresenting()) OnLoaded();
    });
}

void IntroLoadingPresenter::OnLoaded() {
    if (loader_->IsFaulted()) return ShowFailure();
    ShowProgress(1);
    // The notice comes before the consent, and closing it continues with the same check that is
    // otherwise made at once.
    if (!AuthManager::WasIdentityLost()) return CheckConsent();
    notice_.Show(std::make_shared<MessagePresenter>(Views(), Localisation::GetLocaleText("gui", "identity_lost")),
                 [this](MessagePresenter&) { CheckConsent(); });
}

void IntroLoadingPresenter::CheckConsent() {
    if (ServiceInitialisation::HasAgreed())
        ConsentAccepted();
    else
        AskForConsent();
}

void IntroLoadingPresenter::AskForConsent() {
    consent_.Show(std::make_shared<PrivacyPresenter>(Views()), [this](PrivacyPresenter& asked) {
        if (asked.Result) return ConsentAccepted();
        Engine::Quit();
        AskForConsent();  // reached on platforms where Quit() doesn't end the program
    });
}

void IntroLoadingPresenter::ConsentAccepted() {
    // Also runs when the player agreed at an earlier start, so the values may be written again.
    // They are saved before the services learn of the consent, and AccountManager::Init has to
    // wait for that consent.
    DeviceKeys::PrivacyPolicy.Set(1);
    DeviceKeys::TermsOfService.Set(1);
    Preferences::Save();
    services_->ComplianceAccepted();
    const BuildSettings& build = ServiceInitialisation::Build();
    SocialPlatformManager::Init({build.WebClientId, build.WebClientSecret}, LocalSocialService::Make);
    AccountManager::Init();
    PluginManager::LeaveIntro();
}

// The game can't start without texts and services.
void IntroLoadingPresenter::ShowFailure() {
    // If the loader has failed although neither the texts nor the services have, the time limit is
    // taken as the cause.
    const bool isLate = !texts_->IsFaulted() && !services_->IsFaulted();  // the loader reports its own errors
    const std::string error = isLate ? "TIMEOUT" : loader_->ErrorText();
    if (!isLate) DebugLogger::LogException(Error(error));
    failure_.Show(std::make_shared<MessagePresenter>(Views(), Localisation::GetLocaleText("gui", error)),
                  [](MessagePresenter&) { Engine::Quit(); });
}

void IntroLoadingPresenter::OnDisposing() {
    // The loader's callbacks use `this`, so it is released before the base class is disposed of.
    loader_ = nullptr;
    Presenter::OnDisposing();
}

}  // namespace Korrund
