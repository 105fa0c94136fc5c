/*
 * Keeps the state of the player's wallet and gives the rest of the game one interface to it. Long
 * operations come in pairs: a public method creates a TaskSource, starts a private routine with it
 * and returns its task. Requests to the game servers go through Ask, which adds a time limit.
 * Screens follow onUpdate_ and then read the address again. Started() must run before the wallet
 * is used, since it starts the wallet service.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Routine.h"
#include "Tovrenn.Interop/Sender.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/PlayerSessionManager.h"
#include "Tovrenn.Runtime/web3/wallet/WalletService.h"

namespace Korrund {

// The wallet of the player who is logged in. Signing in and the proof of ownership are in Web3Manager.cpp, the wallet's
// items in Web3Items.cpp.
class Web3Manager : public PlayerSessionManager, public IWeb3Manager {
public:
    Web3Manager();

    void Started();
    // Replaces the simulated wallet service; call it before the manager has started.
    void SetService(std::unique_ptr<WalletService> service) { service_ = std::move(service); }

    // The callback gets no arguments. It is called after a wallet has been connected, after
    // signing out, and when a failed connection drops the address held until then.
    Subscription ListenUpdate(Done callback) override { return onUpdate_.Connect(std::move(callback)); }
    bool IsInit() const override { return isInit_; }
    bool IsPassportConnected() const override { return !walletAddress_.empty(); }
    std::string WalletAddress() const override { return walletAddress_; }
    bool IsWeb3PopupShow() const override { return isPopupShown_; }
    void SetIsWeb3PopupShow(bool shown) override { isPopupShown_ = shown; }
    // A task that ended well doesn't prove that a wallet is connected, because a failed login ends
    // with signing out. Check IsPassportConnected afterwards.
    Task<> PassportLogin() override;
    Task<> ReLogin() override;
    Task<> PassportLogout() override;

    bool IsConnectedWithServer() const override;
    // True while the proof started by signing in is running. Wait for its end before starting
    // another, or the player may be asked to sign twice.
    bool IsProving() const override { return proving_.Running(); }
    void GetMessageToSign(const std::string& displayMessage, std::function<void(const std::string&)> onSucceed,
                          Failed onError) override;
    void SignMessage(const std::string& message, std::function<void(const std::string&)> onSucceed,
                     Failed onError) override;
    void AuthenticateWithGameServer(const std::string& walletAddress, const std::string& signedMessage, Done onSucceed,
                                    Failed onError) override;

    Task<std::vector<std::string>> GetAllTokens(const std::string& walletAddress) override;
    Task<std::vector<Token>> GetAllLootCrates(const std::string& walletAddress) override;
    Task<std::vector<Token>> GetAllMineBots(const std::string& walletAddress) override;
    Task<BurnResponse> BurnLootCrate(const std::string& tokenId) override;
    Task<BurnResponse> BurnMineBot(const std::string& tokenId) override;
    void GetPlayerInventoryChests(const std::string& walletAddress,
                                  std::function<void(const std::optional<std::vector<Token>>&)> callback) override;
    void GetPlayerInventoryAvatars(
        const std::string& walletAddress,
        std::function<void(const std::optional<std::vector<std::string>>&)> callback) override;
    void OpenChest(const std::string& blockchainId, std::function<void(const std::vector<RewardResult>&)> onSucceed,
                   Failed onError) override;
    // The earliest time for the next opening, or a default Time if no earlier one is recorded.
    Time GetNextChestOpenTime() const override;
    void EquipAvatar(const std::string& avatarId, Done onSucceed, Failed onError) override;
    Time GetNextSetAvatarTime() const override;
    void GetVNTRPrice(std::function<void(float)> onSucceed, Failed onError) override;
    void ConvertQLCoVNTR(int index, const std::string& address, Done onSucceed, Failed onError) override;
    bool IsVNTRConversionPending() const override;
    Time GetNextVNTRConvertTime() const override;
    Task<bool> IsValidTonAddress(const std::string& address) override;

private:
    Routine Begin();
    Routine SignInAgain(TaskSource<> ended);
    Routine SignIn(TaskSource<> ended);
    Routine SignOut(TaskSource<> ended);
    Routine InitChain();
    Routine ProveWallet();
    Task<bool> SendUserData();

    Routine ListItems(std::string walletAddress, TaskSource<std::vector<ChainItem>> listed);
    Task<std::vector<Token>> GetTokensOf(const std::string& walletAddress, const char* contract);
    Task<BurnResponse> BurnToken(const std::string& tokenId, const char* contract);
    Routine Burn(std::string tokenId, std::string contract, TaskSource<BurnResponse> ended);

    // Sends a request to the servers. `answered` is called exactly once, even if the request can't be sent or the
    // servers don't respond.
    template <class Body, class Answer>
    void Ask(const Rpc<Body, Answer>& request, const std::type_identity_t<Body>& body,
             std::type_identity_t<std::function<void(const Outcome<Answer>&)>> answered) {
        // Both the sender and the wait below get a copy of `once`, so the callback sits behind a
        // shared pointer that all copies empty together. Body and Answer are deduced from
        // `request` alone, which lets callers pass a braced body and a plain lambda.
        const auto once =
            [waiting = std::make_shared<decltype(answered)>(std::move(answered))](const Outcome<Answer>& outcome) {
                // The first call takes the callback out, and later ones find it empty. With an
                // answer after 3 seconds, the end of the wait at 15 does nothing; an answer after
                // 20 seconds is dropped, because the caller has already been told Forgotten.
                if (const auto told = std::exchange(*waiting, {})) told(outcome);
            };
        // No wait is started for a request that wasn't sent, so the promise above relies on Send
        // having called `once` itself in that case.
        if (!sender_.Send(request, body, once)) return;
        StartRoutine(EndWait([once] {
            Outcome<Answer> silence;
            silence.kind = Verdict::Forgotten;
            once(silence);
        }));
    }
    static Routine EndWait(std::function<void()> end);

    std::unique_ptr<WalletService> service_;
    Sender sender_;
    Signal<> onUpdate_;
    bool isInit_ = false, isPopupShown_ = false;
    // Empty means that no wallet is connected. InitChain sets it before the owner is stored and
    // clears it again if that fails.
    std::string walletAddress_;
    RoutineHandle proving_;
    std::vector<std::string> burnedChests_;  // burned crates that the inventory may still list
};

}  // namespace Korrund
