#include "Tovrenn.Runtime/account/RestoreFlow.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Text/Markup.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Runtime/account/social/SocialPlatformManager.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Format.h"

namespace Korrund {
namespace {

std::string Text(const std::string& id) {
    return Corvane::Localisation::GetLocaleText("gui", id);
}

}  // namespace

RestoreFlow::RestoreFlow(Corvane::IViewManager& viewManager, bool showErrors)
    : UIFlow(viewManager),
      showErrors_(showErrors),
      loading_(std::make_shared<LoadingPresenter>(viewManager, std::string())) {}

void RestoreFlow::OnStart(std::stop_token token) {
    token_ = std::move(token);
    FindAccount();
}

void RestoreFlow::FindAccount() {
    client_ = SocialPlatformManager::GetClient(Service);
    if (!client_) return Fail("UNSUPPORTED");
    ShowLoading("loading_getaccount", [this] {
        if (client_->IsAuthenticated()) return LookUp(client_->GetUserId());
        const auto signedIn = [this, token = token_] {
            if (!token.stop_requested()) HideLoading(Step(&RestoreFlow::FindAccount));
        };
        client_->Login(signedIn, Step(&RestoreFlow::Fail), false);
    });
}

void RestoreFlow::LookUp(const std::string& user) {
    const auto found = Step(&RestoreFlow::OnAccount);
    const auto failed = Step(&RestoreFlow::Fail);
    if (Service == "google")
        AccountManager::GetProfilByGPGSID(user, found, failed);
    else if (Service == "facebook")
        AccountManager::GetProfilFacebookID(user, found, failed);
    else if (Service == "gpgs")
        AccountManager::GetProfilByGPGSV2ID(user, found, failed);
    else
        FailWithText("UNSUPPORTED_PLATFORM");
}

void RestoreFlow::OnAccount(const AccountManager::Profil& account) {
    if (!account) return Fail("NO_PLAYERPROFILE");
    HideLoading([this, token = token_, account] {
        if (token.stop_requested()) return;
        const AccountManager::Profil current = AccountManager::CurrentPlayerProfil();
        if (current && current->id == account->id) return Fail("ALREADY_CONNECTED_TO_ACCOUNT");
        const std::string name = account->name.empty() ? Text("lobby_no_name") : Corvane::EscapeMarkup(account->name);
        const std::string question = Text(IsInitiateFromRestore ? "restore_account" : "restore_account_link");
        Ask(Corvane::Format(question, name, account->level + 1, account->medals),
            [this] { AccountManager::IsCurrentProfilBound() ? GetToken() : WarnOfLoss(); });
    });
}

void RestoreFlow::WarnOfLoss() {
    Ask(Text("restore_warninglose"), [this] { GetToken(); });
}

void RestoreFlow::GetToken() {
    ShowLoading("loading_restoring",
                [this] { client_->GetToken(Step(&RestoreFlow::Exchange), Step(&RestoreFlow::Fail)); });
}

void RestoreFlow::Exchange(const std::string& token) {
    // The device is in the other account then, whoever still waits for that: the game has to follow.
    const auto restored = [this, token = token_](const std::string&) {
        if (token.stop_requested())
            LoginManager::EnterLoginScreen();
        else
            OnRestored();
    };
    const auto failed = Step(&RestoreFlow::Fail);
    const std::string platform = client_->GetPlatform();
    if (platform == "google")
        AccountManager::RestoreFromGPGS(token, restored, failed);
    else if (platform == "facebook")
        AccountManager::RestoreFromFacebook(token, restored, failed);
    else if (platform == "gpgs")
        AccountManager::RestoreFromGPGSV2(token, restored, failed);
    else
        Fail("UNSUPPORT");
}

void RestoreFlow::OnRestored() {
    HideLoading([this, token = token_] {
        LoginManager::EnterLoginScreen();
        if (!token.stop_requested()) FlowComplete();
    });
}

void RestoreFlow::Fail(const std::string& word) {
    FailWithText(Text(word));
}

void RestoreFlow::FailWithText(const std::string& text) {
    HideLoading([this, token = token_, text] {
        if (token.stop_requested()) return;
        if (!showErrors_) return FlowFailed(text);
        popup_.Show(std::make_shared<MessagePresenter>(viewManager, text), [this, token, text](MessagePresenter&) {
            if (!token.stop_requested()) FlowFailed(text);
        });
    });
}

void RestoreFlow::Ask(const std::string& question, std::function<void()> onYes) {
    popup_.Show(std::make_shared<QueryPresenter>(viewManager, question),
                [this, token = token_, onYes = std::move(onYes)](QueryPresenter& asked) {
                    if (token.stop_requested()) return;
                    asked.Result ? onYes() : Refuse();
                });
}

void RestoreFlow::ShowLoading(const std::string& text, std::function<void()> onReady) {
    loading_->SetMessage(Text(text));
    loading_->Present([this] {
        for (const auto& closed : std::exchange(onLoadingClosed_, {})) closed();
    });
    const auto ready = [token = token_, onReady = std::move(onReady)] {
        if (!token.stop_requested()) onReady();
    };
    // Without its view the player waits all the same.
    loading_->Then(ready, [ready](const Corvane::Error&) { ready(); });
}

void RestoreFlow::HideLoading(std::function<void()> onClosed) {
    if (!loading_ || !loading_->IsPresenting()) return onClosed();
    onLoadingClosed_.push_back(std::move(onClosed));
    loading_->Stop();
}

void RestoreFlow::OnDisposing() {
    popup_.Dispose();
    loading_ = nullptr;
}

}  // namespace Korrund
