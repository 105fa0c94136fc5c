#pragma once

#include <string>
#include <vector>

#include "Engine/Task.h"

namespace Korrund {

// The functions of the wallet service's library on a phone. A task is faulted when its request has failed.
class WalletService {
public:
    // The game's registration with the service.
    struct Client {
        std::string id, environment;
        std::string redirectUri, logoutRedirectUri;  // return to the game after sign-in and sign-out
    };
    struct Transaction {
        std::string to, data, value;  // address of the contract, encoded call, payment
    };

    virtual ~WalletService() = default;
    virtual Task<> Init(const Client& client) = 0;

    virtual bool HasCredentialsSaved() const = 0;  // a player has signed in on this device before
    virtual Task<> Login() = 0;                    // signs in the same player without asking him
    virtual Task<> LoginPKCE() = 0;                // asks the player to sign in; this may take long
    virtual Task<> LogoutPKCE() = 0;
    virtual void ClearStorage() = 0;  // deletes the stored credentials

    // --- for the player who is signed in
    virtual Task<std::vector<std::string>> ZkEvmRequestAccounts() = 0;  // addresses; the list may be empty
    virtual std::string GetAccessToken() const = 0;
    virtual std::string GetIdToken() const = 0;
    virtual std::string GetEmail() const = 0;
    virtual Task<std::string> SignMessage(const std::string& message) = 0;
    // returns the transaction's hash
    virtual Task<std::string> ZkEvmSendTransaction(const Transaction& transaction) = 0;
};

}  // namespace Korrund
