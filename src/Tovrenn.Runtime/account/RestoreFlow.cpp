/*
 * Runs the whole restore as one routine: OnStart launches Run, Run awaits Restore, and Restore
 * throws to leave at any step. Run is thus the place that turns a thrown word into localised text
 * and reports the end through FlowComplete or FlowFailed. Calls that answer by callback are
 * awaited through a Reply. The loading screen and the questions take turns: loading is hidden
 * before the first question and shown again after the last.
 */
#include "Tovrenn.Runtime/account/RestoreFlow.h"

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "Engine/Reply.h"
#include "Engine/Text/Markup.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Format.h"

namespace Korrund {
namespace {

using Corvane::Reply;

std::string GuiText(const std::string& id) {
    return Localisation::GetLocaleText("gui", id);
}

// Exactly one of the callbacks has to be called, as Restore waits for the answer. An unknown
// service therefore fails explicitly instead of just returning.
void FindAccount(const std::string& service, const std::string& user, AccountManager::ProfilReceived found,
                 AccountManager::Failed failed) {
    if (service == "google") return AccountManager::GetProfilByGPGSID(user, found, failed);
    if (service == "facebook") return AccountManager::GetProfilFacebookID(user, found, failed);
    if (service == "gpgs") return AccountManager::GetProfilByGPGSV2ID(user, found, failed);
    failed("UNSUPPORTED_PLATFORM");
}

void SignIn(const std::string& service, const std::string& token, AccountManager::Answered restored,
            AccountManager::Failed failed) {
    if (service == "google") return AccountManager::RestoreFromGPGS(token, restored, failed);
    if (service == "facebook") return AccountManager::RestoreFromFacebook(token, restored, failed);
    if (service == "gpgs") return AccountManager::RestoreFromGPGSV2(token, restored, failed);
    failed("UNSUPPORT");
}

// Takes shared ownership of the loading screen, so that it outlives the flow until it is hidden.
Routine EnterAccount(std::shared_ptr<LoadingPresenter> loading) {
    co_await loading->Hide();
    LoginManager::EnterLoginScreen();
}

}  // namespace

RestoreFlow::RestoreFlow(IViewManager& viewManager, bool showErrors)
    : UIFlow(viewManager),
      showErrors_(showErrors),
      loading_(std::make_shared<LoadingPresenter>(viewManager, std::string())) {}

RestoreFlow::~RestoreFlow() = default;

void RestoreFlow::OnStart(std::stop_token token) {
    const auto isWanted = [token] { return !token.stop_requested(); };
    CoroutineHolder::ExecuteOperation(Run(token), {}, {"RestoreFlow", isWanted});
}

Routine RestoreFlow::Run(std::stop_token token) {
    // A stop request closes whatever is on screen. Emptying popup_ also ends the wait in
    // ShowPopup.
    const std::stop_callback<std::function<void()>> cancelled(token, [this] {
        popup_.Dispose();
        loading_->Stop();
    });
    std::optional<std::string> error;
    try {
        co_await Restore();
    } catch (const Cancelled&) {
        // Declining is no error to show, so this skips the message and passes on the bare word
        // instead of a localised text.
        co_return FlowFailed("CANCELLED_BY_USER");
    } catch (const std::exception& failure) {
        // The thrown words are row names of the "gui" table: "NO_PLAYERPROFILE" is looked up there
        // like any other text.
        error = GuiText(failure.what());
    }
    if (!error) co_return FlowComplete();
    // Restore can throw while loading is still shown, for example when no account is found, so it
    // is hidden before the message appears.
    co_await loading_->Hide();
    if (showErrors_) {
        const auto message = std::make_shared<MessagePresenter>(viewManager, *error);
        co_await ShowPopup(message);
    }
    // Comes after the message has closed, so the caller learns of the failure when the player has
    // read it.
    FlowFailed(*error);
}

Routine RestoreFlow::Restore() {
    auto* client = SocialPlatformManager::GetClient(Service);
    if (!client) throw Error("UNSUPPORTED");
    co_await ShowLoading("loading_getaccount");
    // Skipped when the client is already signed in. Otherwise the login is repeated until the
    // client itself says that it is authenticated; a reported success alone isn't enough.
    while (!client->IsAuthenticated()) {
        Reply<> signedIn;
        client->Login(signedIn.Success(), signedIn.Failure(), false);
        co_await signedIn;
        co_await loading_->Hide();
        co_await ShowLoading("loading_getaccount");
    }
    Reply<AccountManager::Profil> found;
    FindAccount(Service, client->GetUserId(), found.Success(), found.Failure());
    const AccountManager::Profil account = co_await found;
    if (!account) throw Error("NO_PLAYERPROFILE");
    co_await loading_->Hide();

    const AccountManager::Profil current = AccountManager::CurrentPlayerProfil();
    // Checked before any question, since moving to the account in use would change nothing.
    // Without a current profile there is nothing to compare.
    if (current && current->id == account->id) throw Error("ALREADY_CONNECTED_TO_ACCOUNT");
    // The name is put into a text with markup, so tags in it must be escaped to appear as plain
    // characters.
    const std::string name = account->name.empty() ? GuiText("lobby_no_name") : EscapeMarkup(account->name);
    const std::string question = GuiText(IsInitiateFromRestore ? "restore_account" : "restore_account_link");
    // Levels are stored from 0 but shown from 1: a stored level of 4 reads as 5.
    co_await Ask(Format(question, name, account->level + 1, account->medals), "PopupQueryRestore");
    // During the tutorial there is no account yet that he could lose.
    if (PluginManager::IsPlayerLoggedIn() && !AccountManager::IsCurrentProfilBound())
        co_await Ask(GuiText("restore_warninglose"), LossQuestion);

    co_await ShowLoading("loading_restoring");
    Reply<std::string> token;
    client->GetToken(token.Success(), token.Failure());
    const std::string& socialToken = co_await token;
    Reply<> entered;
    // By then the device has moved to the other account. The game must follow even if this flow has been cancelled.
    const AccountManager::Answered follow = [loading = loading_.Shared(), told = entered.Success()](const auto&) {
        // The lambda holds its own share of the loading screen because OnDisposing clears
        // loading_. `told` completes `entered`, on which Restore waits.
        CoroutineHolder::ExecuteOperation(EnterAccount(loading), told);
    };
    SignIn(client->GetPlatform(), socialToken, follow, entered.Failure());
    co_await entered;
}

Routine RestoreFlow::ShowLoading(const char* text) {
    loading_->SetMessage(GuiText(text));
    co_await loading_->Show();
}

Routine RestoreFlow::ShowPopup(std::shared_ptr<PresenterBase> popup) {
    // The slot is polled once a frame until the popup has left it.
    popup_.Show(std::move(popup));
    while (!popup_.IsEmpty()) co_await NextFrame();
}

Routine RestoreFlow::Ask(std::string question, const char* scene) {
    // Kept here as well as in the slot, so that Result can still be read after the popup has
    // closed.
    const auto asked = std::make_shared<QueryPresenter>(viewManager, std::move(question), scene);
    co_await ShowPopup(asked);
    if (!asked->Result) throw Cancelled();
}

void RestoreFlow::OnDisposing() {
    popup_.Dispose();
    loading_ = nullptr;
}

}  // namespace Korrund
