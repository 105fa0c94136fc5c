#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Engine/Ref.h"
#include "Tovrenn.Contract/requests/Web3Services.h"
#include "Tovrenn.Runtime/web3/wallet/WalletService.h"

namespace Korrund {

// Simulates the wallet service on this machine. The player chooses one of three test wallets, or makes the sign-in be
// cancelled or fail. The wallets' contents are part of the simulated world; the device remembers the session.
class LocalWalletService : public WalletService, public Living {
public:
    LocalWalletService();

    Task<> Init(const Client& client) override;
    bool HasCredentialsSaved() const override { return !session_.access_token.empty(); }
    Task<> Login() override;
    Task<> LoginPKCE() override;
    Task<> LogoutPKCE() override;
    void ClearStorage() override { Remember({}); }

    Task<std::vector<std::string>> ZkEvmRequestAccounts() override;
    std::string GetAccessToken() const override { return session_.access_token; }
    std::string GetIdToken() const override { return session_.id_token; }
    std::string GetEmail() const override { return session_.email; }
    Task<std::string> SignMessage(const std::string& message) override;
    Task<std::string> ZkEvmSendTransaction(const Transaction& transaction) override;

private:
    void Remember(WalletSession session);

    WalletSession session_;
    PopupSlot chooser_;
};

}  // namespace Korrund
