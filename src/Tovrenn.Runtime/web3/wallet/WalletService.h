#pragma once

#include <string>
#include <vector>

#include "Engine/Task.h"

namespace Korrund {

// What the library of the service does on a phone at which players have their wallets. A task that didn't work out is
// faulted.
class WalletService {
public:
    // The game, as the service knows it.
    struct Client {
        std::string id, environment;
        std::string redirectUri, logoutRedirectUri;  // links into the game, behind a sign-in and a sign-out
    };
    struct Transaction {
        std::string to, data, value;  // a contract, what is called there, what is paid
    };

    virtual ~WalletService() = default;
    virtual Corvane::Task<> Init(const Client& client) = 0;

    virtual bool HasCredentialsSaved() const = 0;  // somebody has signed in on this device
    virtual Corvane::Task<> Login() = 0;           // as him, without asking
    virtual Corvane::Task<> LoginPKCE() = 0;       // asks the player, who may take his time
    virtual Corvane::Task<> LogoutPKCE() = 0;
    virtual void ClearStorage() = 0;  // forgets who has signed in

    // --- of who is signed in
    virtual Corvane::Task<std::vector<std::string>> ZkEvmRequestAccounts() = 0;  // addresses; there may be none
    virtual std::string GetAccessToken() const = 0;
    virtual std::string GetIdToken() const = 0;
    virtual std::string GetEmail() const = 0;
    virtual Corvane::Task<std::string> SignMessage(const std::string& message) = 0;
    virtual Corvane::Task<std::string> ZkEvmSendTransaction(const Transaction& transaction) = 0;  // answers its digest
};

}  // namespace Korrund
