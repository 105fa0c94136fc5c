#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Task.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/requests/Web3Services.h"
#include "base/Signal.h"
#include "base/Time.h"

namespace Korrund {

// The player's wallet: signing in, what lies in it, and what the game makes of that.
//
// Everything ends, and is told exactly once, on the main thread: a task is completed, or one of two callbacks is
// called. An `error` is the id of a text in the table "gui". What asks for a `walletAddress` is mostly given
// WalletAddress().
class IWeb3Manager {
public:
    using Done = std::function<void()>;
    using Failed = std::function<void(const std::string& error)>;
    enum class BurnResponse { Success, Error, UserDataError };

    virtual ~IWeb3Manager() = default;

    // --- signing in. A wallet that was signed in on this device is found again at login.

    [[nodiscard]] virtual Corvane::Subscription ListenUpdate(Done callback) = 0;  // it was connected or disconnected
    virtual bool IsInit() const = 0;                // the attempt at login is over, whatever came of it
    virtual bool IsPassportConnected() const = 0;   // a wallet is signed in
    virtual std::string WalletAddress() const = 0;  // empty unless it is
    virtual bool IsWeb3PopupShow() const = 0;       // the lobby has asked for a wallet since login
    virtual void SetIsWeb3PopupShow(bool shown) = 0;

    // Asks the player for his wallet. It completes also when he gives up or that fails: then read
    // IsPassportConnected().
    virtual Corvane::Task<> PassportLogin() = 0;
    virtual Corvane::Task<> ReLogin() = 0;         // without asking him
    virtual Corvane::Task<> PassportLogout() = 0;  // faulted when the wallet's service doesn't let him go

    // --- proof to the game's servers that the wallet is his. It is tried at each sign-in; a screen that needs it and
    // finds none runs the three steps again:
    //
    //     GetMessageToSign(text, [](message) { SignMessage(message, [](signature) {
    //         AuthenticateWithGameServer(WalletAddress(), signature, …, …); }, …); }, …);

    virtual bool IsConnectedWithServer() const = 0;  // already true when AuthenticateWithGameServer has succeeded
    virtual void GetMessageToSign(const std::string& displayMessage, std::function<void(const std::string&)> onSucceed,
                                  Failed onError) = 0;  // "WEB3SIGN_FAILED"
    virtual void SignMessage(const std::string& message, std::function<void(const std::string& signature)> onSucceed,
                             Failed onError) = 0;  // "WEB3SIGN_FAILED"
    virtual void AuthenticateWithGameServer(const std::string& walletAddress, const std::string& signedMessage,
                                            Done onSucceed, Failed onError) = 0;  // "WEB3AUTH_FAILED"

    // --- what lies in a wallet, from the chain. A listing that breaks off faults its task.

    virtual Corvane::Task<std::vector<std::string>> GetAllTokens(const std::string& walletAddress) = 0;  // its avatars,
    // as AvatarStringUtil reads them; "#" and such a text is an avatar id for the Avatar widget
    virtual Corvane::Task<std::vector<Token>> GetAllLootCrates(const std::string& walletAddress) = 0;
    virtual Corvane::Task<std::vector<Token>> GetAllMineBots(const std::string& walletAddress) = 0;

    // Takes the item out of the wallet for good. Never faults. What the servers give for it comes as a mail: wait for
    // IMailManager::FindMail("ConsumeEntity", tokenId) after a crate, "NotifyNftBurned" after a bot, and open that one.
    virtual Corvane::Task<BurnResponse> BurnLootCrate(const std::string& tokenId) = 0;
    virtual Corvane::Task<BurnResponse> BurnMineBot(const std::string& tokenId) = 0;

    // The same crates and avatars as the game's own service lists them; nothing when it fails.
    virtual void GetPlayerInventoryChests(const std::string& walletAddress,
                                          std::function<void(const std::optional<std::vector<Token>>&)> callback) = 0;
    virtual void GetPlayerInventoryAvatars(
        const std::string& walletAddress,
        std::function<void(const std::optional<std::vector<std::string>>&)> callback) = 0;
    // Burns a crate through the servers, which answer with its rewards. "Web3BurnItemFailed"
    virtual void OpenChest(const std::string& blockchainId,
                           std::function<void(const std::vector<RewardResult>&)> onSucceed, Failed onError) = 0;
    virtual Corvane::Time GetNextChestOpenTime() const = 0;  // by the servers' clock, as the other two

    // --- wearing an avatar

    // `avatarId` is one of GetAllTokens(); an empty one takes the wallet's avatar off. "Web3SetAvatarError_" and one of
    // Web3Errors, or "Unknown"
    virtual void EquipAvatar(const std::string& avatarId, Done onSucceed, Failed onError) = 0;
    virtual Corvane::Time GetNextSetAvatarTime() const = 0;

    // --- hero tokens for VNTR

    virtual void GetVNTRPrice(std::function<void(float dollars)> onSucceed,
                              Failed onError) = 0;  // "GetVNTRPriceFailed"
    // `index` counts the rows of GInitialTransaction::qcToUSD. Accepted, it is pending until a mail "Web3" tells what
    // came of it. "Web3MintVNTRError_" and one of Web3Errors, or "Unknown"
    virtual void ConvertQLCoVNTR(int index, const std::string& address, Done onSucceed, Failed onError) = 0;
    virtual bool IsVNTRConversionPending() const = 0;
    virtual Corvane::Time GetNextVNTRConvertTime() const = 0;
    virtual Corvane::Task<bool> IsValidTonAddress(const std::string& address) = 0;
};

}  // namespace Korrund
