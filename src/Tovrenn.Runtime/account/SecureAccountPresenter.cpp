/*
 * Links the account to a social identity, or connects the wallet, depending on which half of the
 * popup is shown. A tap starts LinkToService, which awaits Link and sorts its outcome: success
 * closes the popup, an identity already bound starts restoreFlow_, and anything else shows a
 * message. Link gathers two tokens, one from the service and one from AuthManager, and sends both
 * to the account server. Its steps throw words that serve as row names of the "gui" table.
 */
#include "Tovrenn.Runtime/account/SecureAccountPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "Engine/Reply.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/account/IdentityServices.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/web3/Screens.h"

namespace Korrund {
namespace {

using Corvane::Reply;

// Reduces an error to a word that can be looked up. An aggregate is judged by its first inner
// error alone, at any depth: one that holds a SignInError with code 7 gives
// "FIREBASE_EXCEPTION_7". An empty aggregate gives "UNKNOWN_ERROR".
std::string WordFor(const Error& error) {
    if (const auto* several = dynamic_cast<const AggregateError*>(&error))
        return several->inner.empty() ? "UNKNOWN_ERROR" : WordFor(*several->inner.front());
    // Tested before the numbered errors, so a timeout keeps its own word even if it carries a
    // code.
    if (std::string_view(error.what()) == "TIMEOUT") return "TIMEOUT";  // of the sign-in or the account server
    if (const auto* numbered = dynamic_cast<const SignInError*>(&error))
        return "FIREBASE_EXCEPTION_" + std::to_string(numbered->code);
    return "UNKNOWN_ERROR";
}

}  // namespace

SecureAccountPresenter::SecureAccountPresenter(IViewManager& viewManager, IWeb3Manager* web3, Settings settings)
    : PopupPresenter(viewManager),
      web3_(web3),
      settings_(settings),
      loading_(std::make_shared<LoadingPresenter>(viewManager, Localisation::GetLocaleText("gui", "loading_link"))),
      restoreFlow_(std::make_shared<RestoreFlow>(viewManager, true)) {
    AddDependantOperation(loading_);
}

void SecureAccountPresenter::OnViewOpened() {
    const auto links = [this](const char* service) {
        return [this, service] {
            // Further taps are ignored while a link is running, also those on another service, as
            // all share linking_.
            if (!linking_.Running()) linking_ = StartRoutine(LinkToService(service));
        };
    };
    untilClosed += view->onLinkGPGS.Connect(links("gpgs"));
    untilClosed += view->onLinkGoogle.Connect(links("google"));
    untilClosed += view->onLinkFacebook.Connect(links("facebook"));
    untilClosed += view->onUnsecure.Connect([this] { Stop(); });
    untilClosed += view->OnImmutable.Connect([this] {
        if (!connecting_.Running()) connecting_ = StartRoutine(ConnectWallet());
    });
    // The order matters: web3_ is tested first, so without it the services are shown whatever the
    // remote value says.
    view->EnableImmutableButton(web3_ && RemoteConfigManager::GetValue<bool>("immutable_passport_button"));
    view->SetClosableSettings(settings_);
}

void SecureAccountPresenter::OnViewClosed() {
    // Ends the routine before its loading screen, so that it can't go on to show a message or
    // start the restore for a closed popup.
    linking_.Stop();
    loading_->Stop();
}

void SecureAccountPresenter::OnDisposing() {
    restoreFlow_ = nullptr;
    PopupPresenter::OnDisposing();
}

// --- the services

Routine SecureAccountPresenter::LinkToService(std::string service) {
    std::optional<std::string> error;
    try {
        co_await Link(service);
    } catch (const std::exception& failure) {
        error = failure.what();
    }
    // Done for success and failure alike, before a message or the questions of restoreFlow_
    // appear.
    co_await loading_->Hide();
    if (!error) co_return Stop();
    // This word isn't treated as a failure: the identity has an account already, so the player is
    // offered to move to it.
    if (error != "LINK_IDENTITY_ALREADY_BOUND") {
        message_.Show(std::make_shared<MessagePresenter>(Views(), Localisation::GetLocaleText("gui", *error)));
        co_return;
    }
    restoreFlow_->Service = service;
    // IsInitiateFromRestore stays false here, which selects the question worded for linking. The
    // flow shows its own errors.
    restoreFlow_->Execute({}, {});
}

Routine SecureAccountPresenter::Link(std::string service) {
    auto* client = SocialPlatformManager::GetClient(service);
    const IdentityService* identity = FindIdentityService(service);
    // Both are needed: the client signs the player in, and the identity service knows the call
    // that links. Checked before loading is shown.
    if (!client || !identity) throw Error("UNSUPPORTED");
    loading_->Present();
    Reply<> signedIn;
    client->Login(signedIn.Success(), signedIn.Failure(), false);
    co_await signedIn;

    Reply<std::string> socialToken, idToken;
    client->GetToken(socialToken.Success(), socialToken.Failure());
    const std::string& social = co_await socialToken;
    // AuthManager reports an Error object, while the Reply takes a word, so WordFor translates
    // between them.
    const AuthManager::Failure failed = [tell = idToken.Failure()](const Error& error) { tell(WordFor(error)); };
    AuthManager::GetToken(idToken.Success(), failed, true);
    const std::string& id = co_await idToken;
    Reply<> linked;
    identity->link(id, social, linked.Success(), linked.Failure());
    co_await linked;
}

// --- the wallet

Routine SecureAccountPresenter::ConnectWallet() {
    co_await Korrund::ConnectWallet(*web3_, "launch");
    // A mandatory popup stays open until the passport is connected. Otherwise it closes after the
    // attempt, even an unsuccessful one.
    if (web3_->IsPassportConnected() || settings_ != Settings::Mandatory) Stop();
}

}  // namespace Korrund
