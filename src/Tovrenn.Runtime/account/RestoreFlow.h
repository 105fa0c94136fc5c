#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/ui/UIFlow.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"

namespace Korrund {

class ISocialPlatform;

// Moves this device to the account that a social identity belongs to: signs the player in with the service, shows him
// the account, asks whether he wants it, and sends the game back to its login, which enters it.
//
// The error is the text that the player reads, or "CANCELLED_BY_USER" when he has said no.
class RestoreFlow : public UIFlow {
public:
    RestoreFlow(Corvane::IViewManager& viewManager, bool showErrors);  // off: who started it shows them

    std::string Service;                 // "google", "facebook" or "gpgs"
    bool IsInitiateFromRestore = false;  // else the player wanted to tie the identity to his account

protected:
    void OnStart(std::stop_token token) override;
    void OnDisposing() override;

private:
    void FindAccount();
    void LookUp(const std::string& user);
    void OnAccount(const AccountManager::Profil& account);
    void WarnOfLoss();
    void GetToken();
    void Exchange(const std::string& token);
    void OnRestored();

    void Fail(const std::string& word);
    void FailWithText(const std::string& text);
    void Refuse() { FlowFailed("CANCELLED_BY_USER"); }

    void Ask(const std::string& question, std::function<void()> onYes);
    void ShowLoading(const std::string& text, std::function<void()> onReady);
    void HideLoading(std::function<void()> onClosed);

    // `step` as a callback that does nothing once the run was cancelled.
    template <class... Args>
    auto Step(void (RestoreFlow::*step)(Args...)) {
        return [this, step, token = token_](Args... args) {
            if (!token.stop_requested()) (this->*step)(args...);
        };
    }

    const bool showErrors_;
    std::stop_token token_;  // of this run
    ISocialPlatform* client_ = nullptr;
    Corvane::Owned<LoadingPresenter> loading_;
    std::vector<std::function<void()>> onLoadingClosed_;
    Corvane::PopupSlot popup_;  // a question or the error
};

}  // namespace Korrund
