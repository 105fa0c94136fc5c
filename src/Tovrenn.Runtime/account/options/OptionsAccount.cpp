/*
 * Runs the account actions of the options popup as routines, one at a time. A toggle or the delete
 * button leads, in some cases after a question, to Start(), which wraps the action in Finish();
 * that waits for it, hides the loading popup and then shows the error or refreshes the toggles.
 * Actions report failure by throwing. Reply turns the callbacks of the services into something
 * that a routine can await: its Success() and Failure() are the two handlers that end the wait.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "Engine/Reply.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/account/IdentityServices.h"
#include "Tovrenn.Runtime/account/options/OptionsPresenter.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/popups/ExceptionPresenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Format.h"

// Linking identities to the account, unlinking them, and deleting the account. After each change, also a failed one,
// the switches show the actual state.

namespace Korrund {

// An error of the sign-in service, as a text for the player; all other errors are ids of texts.
struct IdentityFailure : Error {
    using Error::Error;
};

namespace {

using Corvane::Reply;

std::string OptionsText(std::string_view id) {
    return Localisation::GetLocaleText("gui", id);
}

// Writes through the pointer, which has to stay valid until the routine ends; callers pass a local
// of their own waiting routine. A failure leaves as IdentityFailure, so that Finish() shows its
// text as it is instead of looking it up as an id.
Routine RefreshIdToken(std::string* token) {
    Reply<std::string> fresh;
    const AuthManager::Failure failed = [tell = fresh.Failure()](const Error& error) {
        tell(ExceptionPresenter::FormatException(error));
    };
    AuthManager::GetToken(fresh.Success(), failed, true);
    try {
        *token = co_await fresh;
    } catch (const Error& error) {
        throw IdentityFailure(error.what());
    }
}

}  // namespace

void OptionsPresenter::ConnectAccount() {
    RefreshProfil();
    untilClosed += AccountManager::OnProfilUpdated().Connect([this] { RefreshProfil(); });
    for (const IdentityService& service : IdentityServices)
        untilClosed += view->Listen(view->BindToggle(service.name), [this, &service](bool on) { OnBind(service, on); });
    if (!view->deleteButton) return;
    view->deleteButton->Object().SetActive(RemoteConfigManager::GetValue<bool>("feature_account_deletion"));
    untilClosed += view->deleteButton->onClick.Connect([this] { OnDeleteAccount(); });
}

void OptionsPresenter::RefreshProfil() {
    const AccountManager::Profil profil = AccountManager::CurrentPlayerProfil();
    // The member that service.id points to tells linked from unlinked: an empty id, or no profile
    // at all, turns the toggle off.
    for (const IdentityService& service : IdentityServices)
        view->Set(view->BindToggle(service.name), profil && !((*profil).*service.id).empty());
}

// The toggle already shows what the player asked for. Linking starts at once. Unlinking asks
// first, and a refusal has to refresh the toggles, or this one would stay off although the link
// remains.
void OptionsPresenter::OnBind(const IdentityService& service, bool on) {
    if (on) return Start(LinkWithSocial(&service));
    const std::string question =
        Format(OptionsText("options_unlink"), OptionsText("options_" + std::string(service.name)));
    question_.Show(std::make_shared<QueryPresenter>(Views(), question, LossQuestion),
                   [this, &service](QueryPresenter& asked) {
                       asked.Result ? Start(UnlinkWithSocial(&service)) : RefreshProfil();
                   });
}

void OptionsPresenter::Start(Routine change) {
    // A second change isn't queued: the refresh just puts the tapped toggle back.
    if (accountChange_.Running()) return RefreshProfil();
    accountChange_ = StartRoutine(Finish(std::move(change)));
}

Routine OptionsPresenter::Finish(Routine change) {
    // The outcome is kept here and shown after the handlers, because C++ allows no co_await inside
    // a catch block and the loading popup has to be hidden first. IdentityFailure is caught before
    // the general case, which would take its text for an id.
    std::optional<std::string> errorId;
    std::shared_ptr<ExceptionPresenter> exception;
    try {
        co_await std::move(change);
    } catch (const IdentityFailure& failure) {
        exception = std::make_shared<ExceptionPresenter>(Views(), failure);
    } catch (const std::exception& failure) {
        errorId = failure.what();
    }
    co_await loading_->Hide();
    if (exception)
        popup_.Show(exception, [this] { RefreshProfil(); });
    else
        errorId ? ShowError(*errorId) : RefreshProfil();
}

void OptionsPresenter::ShowError(const std::string& id) {
    popup_.Show(std::make_shared<MessagePresenter>(Views(), OptionsText(id)), [this] { RefreshProfil(); });
}

Routine OptionsPresenter::LinkWithSocial(const IdentityService* service) {
    if (AuthManager::UserID().empty()) throw Error("No Firebase User");
    ISocialPlatform* client = SocialPlatformManager::GetClient(std::string(service->name));
    if (!client) throw Error("UNSUPPORTED");
    // A client that is signed in already skips this step. The loading popup comes up only
    // afterwards, so it isn't shown over the sign-in.
    if (!client->IsAuthenticated()) {
        Reply<> signedIn;
        client->Login(signedIn.Success(), signedIn.Failure(), false);
        co_await signedIn;
    }
    loading_->SetMessage(OptionsText("loading_link"));
    co_await loading_->Show();
    std::string idToken;
    co_await RefreshIdToken(&idToken);
    Reply<std::string> socialToken;
    client->GetToken(socialToken.Success(), socialToken.Failure());
    const std::string& social = co_await socialToken;
    Reply<> linked;
    service->link(idToken, social, linked.Success(), linked.Failure());
    co_await linked;
}

Routine OptionsPresenter::UnlinkWithSocial(const IdentityService* service) {
    if (AuthManager::UserID().empty()) throw Error("No Firebase User");
    loading_->SetMessage(OptionsText("loading_unlink"));
    co_await loading_->Show();
    std::string idToken;
    co_await RefreshIdToken(&idToken);
    Reply<> unlinked;
    service->unlink(idToken, unlinked.Success(), unlinked.Failure());
    co_await unlinked;
    // Reached only when the unlinking succeeded, as a failure throws at the co_await above.
    // Facebook is the one service whose client is logged out, too.
    if (service->name != "facebook") co_return;
    if (ISocialPlatform* client = SocialPlatformManager::GetClient("facebook")) client->Logout();
}

void OptionsPresenter::OnDeleteAccount() {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    // Checked before the question, so that a player who can't leave his clan gets the message at
    // once. Having no clan, or one without data, doesn't hold the deletion back.
    const ClanStatusData* clan = Session().clanManager()->GetClan();
    if (!player || (clan && clan->data && !CanLeaveClan(clan->data->members, player->playerId)))
        return ShowError("ERROR_NewOwnerNeeded");
    question_.Show(std::make_shared<QueryPresenter>(Views(), OptionsText("account_deletion_confirm"), LossQuestion),
                   [this](QueryPresenter& asked) {
                       if (asked.Result) Start(DeleteAccount());
                   });
}

Routine OptionsPresenter::DeleteAccount() {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    if (!player) co_return;
    const std::string playerId = player->playerId;
    loading_->SetMessage("...");
    co_await loading_->Show();
    // Only a negative verdict completes this reply; Finish() then hides the loading popup and
    // refreshes the toggles. After a positive one the routine just stays suspended until the
    // screen goes.
    Reply<> answered;
    // DeleteAccount() must run inside the response's handler: the logout that follows destroys this screen.
    const Subscription request =
        Send(Requests::DeleteMe, {}, [playerId, goOn = answered.Success()](const Verdict& verdict) {
            verdict ? PluginManager::DeleteAccount(playerId) : goOn();
        });
    co_await answered;
}

}  // namespace Korrund
