#pragma once

#include "Tovrenn.Runtime/account/PopupSecureAccount.h"
#include "Tovrenn.Runtime/account/RestoreFlow.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class IWeb3Manager;
class LoadingPresenter;

// Ties the player's account to an identity, so that he finds it again without this device. Where the remote
// configuration says so, it connects his wallet instead. It closes when that is done.
class SecureAccountPresenter : public PopupPresenter<PopupSecureAccount> {
public:
    using Settings = SecureAccountSettings;

    // A session without wallets has no `web3`: the services are offered then.
    SecureAccountPresenter(Corvane::IViewManager& viewManager, IWeb3Manager* web3, Settings settings);

protected:
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;

private:
    void LinkToService(const std::string& service);
    void GetTokens(const std::string& service);
    void Link(const std::string& service, const std::string& idToken, const std::string& socialToken);
    void LinkFailed(const std::string& service, const std::string& word);
    void EndAttempt(std::function<void()> next);  // which runs when the player no longer sees that he waits
    void ConnectWallet();
    void WalletAnswered();

    // A step that is taken only while the attempt goes on that it belongs to.
    template <class Next>
    auto Step(Next next) {
        return [attempt = std::weak_ptr(attempt_), next = std::move(next)](const auto&... answer) {
            if (!attempt.expired()) next(answer...);
        };
    }

    IWeb3Manager* const web3_;
    const Settings settings_;
    const std::shared_ptr<LoadingPresenter> loading_;
    std::function<void()> afterLoading_;
    Corvane::PopupSlot message_{*this};
    Corvane::Owned<RestoreFlow> restoreFlow_;            // when the identity is another account's
    std::shared_ptr<const bool> attempt_, walletLogin_;  // null: none is under way
};

}  // namespace Korrund
