#include "Tovrenn.Runtime/account/SecureAccountPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/social/SocialPlatformManager.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"

namespace Korrund {
namespace {

using Corvane::Error, Corvane::Localisation, Corvane::RemoteConfigManager;

std::string WordFor(const Error& error) {
    if (const auto* several = dynamic_cast<const Corvane::AggregateError*>(&error))
        return several->inner.empty() ? "UNKNOWN_ERROR" : WordFor(*several->inner.front());
    if (const auto* numbered = dynamic_cast<const Corvane::SignInError*>(&error))
        return "FIREBASE_EXCEPTION_" + std::to_string(numbered->code);
    return "UNKNOWN_ERROR";
}

}  // namespace

SecureAccountPresenter::SecureAccountPresenter(Corvane::IViewManager& viewManager, IWeb3Manager* web3,
                                               Settings settings)
    : PopupPresenter(viewManager),
      web3_(web3),
      settings_(settings),
      loading_(std::make_shared<LoadingPresenter>(viewManager, Localisation::GetLocaleText("gui", "loading_link"))),
      restoreFlow_(std::make_shared<RestoreFlow>(viewManager, true)) {
    AddDependantOperation(loading_);
}

void SecureAccountPresenter::OnViewOpened() {
    untilClosed += view->gpgsButton->onClick.Connect([this] { LinkToService("gpgs"); });
    untilClosed += view->googleButton->onClick.Connect([this] { LinkToService("google"); });
    untilClosed += view->facebookButton->onClick.Connect([this] { LinkToService("facebook"); });
    untilClosed += view->unsecureButton->onClick.Connect([this] { Stop(); });
    untilClosed += view->immutable->onClick.Connect([this] { ConnectWallet(); });
    untilClosed += view->hintNoWallet->onClick.Connect([](Corvane::Vec3, const std::string&) {
        const auto page = RemoteConfigManager::GetValue<std::string>("create_wallet_url");
        if (!page.empty()) Corvane::System::OpenURL(page);
    });
    view->EnableImmutableButton(web3_ && RemoteConfigManager::GetValue<bool>("immutable_passport_button"));
    view->SetClosableSettings(settings_);
}

void SecureAccountPresenter::OnViewClosed() {
    attempt_ = nullptr;
    afterLoading_ = nullptr;
    loading_->Stop();
}

void SecureAccountPresenter::OnDisposing() {
    walletLogin_ = nullptr;
    restoreFlow_ = nullptr;
    PopupPresenter::OnDisposing();
}

// --- the services

void SecureAccountPresenter::LinkToService(const std::string& service) {
    if (attempt_) return;
    attempt_ = std::make_shared<const bool>(true);
    const auto failed = Step([=, this](const std::string& word) { LinkFailed(service, word); });
    ISocialPlatform* client = SocialPlatformManager::GetClient(service);
    if (!client) return failed("UNSUPPORTED");
    loading_->Present([this] {
        if (const auto next = std::exchange(afterLoading_, {}); next && IsPresenting()) next();
    });
    client->Login(Step([=, this] { GetTokens(service); }), failed, false);
}

void SecureAccountPresenter::GetTokens(const std::string& service) {
    const auto failed = Step([=, this](const std::string& word) { LinkFailed(service, word); });
    const auto received = [=, this](const std::string& socialToken) {
        Corvane::AuthManager::GetToken(
            Step([=, this](const std::string& idToken) { Link(service, idToken, socialToken); }),
            [failed](const Error& error) { failed(WordFor(error)); }, true);
    };
    SocialPlatformManager::GetClient(service)->GetToken(Step(received), failed);
}

void SecureAccountPresenter::Link(const std::string& service, const std::string& idToken,
                                  const std::string& socialToken) {
    const auto linked = Step([this](const std::string&) { EndAttempt([this] { Stop(); }); });
    const auto failed = Step([=, this](const std::string& word) { LinkFailed(service, word); });
    if (service == "facebook") return AccountManager::LinkAccountWithFacebook(idToken, socialToken, linked, failed);
    if (service == "google") return AccountManager::LinkAccountWithGPGS(idToken, socialToken, linked, failed);
    AccountManager::LinkAccountWithGPGSV2(idToken, socialToken, linked, failed);
}

void SecureAccountPresenter::LinkFailed(const std::string& service, const std::string& word) {
    EndAttempt([=, this] {
        if (word == "LINK_IDENTITY_ALREADY_BOUND") {
            restoreFlow_->Service = service;
            return restoreFlow_->Execute({}, {});
        }
        message_.Show(std::make_shared<MessagePresenter>(Views(), Localisation::GetLocaleText("gui", word)));
    });
}

void SecureAccountPresenter::EndAttempt(std::function<void()> next) {
    attempt_ = nullptr;
    if (!loading_->IsPresenting()) return next();
    afterLoading_ = std::move(next);
    loading_->Stop();
}

// --- the wallet

void SecureAccountPresenter::ConnectWallet() {
    if (walletLogin_) return;
    walletLogin_ = std::make_shared<const bool>(true);
    const auto ended = [this, waits = std::weak_ptr(walletLogin_)](const Corvane::Task<>& login) {
        if (waits.expired()) return;
        walletLogin_ = nullptr;
        if (!login.IsFaulted() && !login.IsCancelled()) WalletAnswered();
    };
    web3_->PassportLogin().DebugLog().ContinueOnMainThread(ended);
}

void SecureAccountPresenter::WalletAnswered() {
    const bool isConnected = web3_->IsPassportConnected();
    Corvane::AnalyticsManager::LogEvent(
        "passport",
        {{"init", "launch"}, {"action", isConnected ? "ok" : "closed"}, {"UID", PluginManager::GetUserId()}});
    if (isConnected || settings_ != Settings::Mandatory) Stop();
}

}  // namespace Korrund
