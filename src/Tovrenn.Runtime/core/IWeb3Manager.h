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

// The player's wallet: signing in, its items, and their use in the game.
//
// Each request ends exactly once, on the main thread: its task is completed, or one of two callbacks is called. An
// `error` is the id of a text in the table "gui". Callers usually pass WalletAddress() as `walletAddress`.
class IWeb3Manager {
public:
    using Done = std::function<void()>;
    using Failed = std::function<void(const std::string& error)>;
    enum class BurnResponse { Success, Error, UserDataError };

    virtual ~IWeb3Manager() = default;

    // --- signing in. A wallet that was signed in on this device is signed in again at login.

    [[nodiscard]] virtual Subscription ListenUpdate(Done callback) = 0;  // a wallet was connected or removed
    virtual bool IsInit() const = 0;                // the attempt at login has ended, successful or not
    virtual bool IsPassportConnected() const = 0;   // a wallet is signed in
    virtual std::string WalletAddress() const = 0;  // empty while no wallet is signed in
    virtual bool IsWeb3PopupShow()
        const = 0;  // since login, the lobby has already asked the player to connect a wallet
    virtual void SetIsWeb3PopupShow(bool shown) = 0;

    // Asks the player to sign in with his wallet. The task also completes when he cancels or the sign-in fails: check
    // IsPassportConnected() afterwards.
    virtual Task<> PassportLogin() = 0;
    virtual Task<> ReLogin() = 0;         // signs in again without asking the player
    virtual Task<> PassportLogout() = 0;  // faulted when the wallet's service refuses the logout

    // --- proof to the game's servers that the player owns the wallet. It is tried at each sign-in. A screen that needs
    // the proof while it is missing waits until IsProving() is over, and then repeats the three steps:
    //
    //     GetMessageToSign(text, [](message) { SignMessage(message, [](signature) {
    //         AuthenticateWithGameServer(WalletAddress(), signature, …, …); }, …); }, …);

    virtual bool IsConnectedWithServer() const = 0;  // already true when AuthenticateWithGameServer calls onSucceed
    virtual bool IsProving() const = 0;              // the proof at sign-in is under way
    virtual void GetMessageToSign(const std::string& displayMessage, std::function<void(const std::string&)> onSucceed,
                                  Failed onError) = 0;  // "WEB3SIGN_FAILED"
    virtual void SignMessage(const std::string& message, std::function<void(const std::string& signature)> onSucceed,
                             Failed onError) = 0;  // "WEB3SIGN_FAILED"
    virtual void AuthenticateWithGameServer(const std::string& walletAddress, const std::string& signedMessage,
                                            Done onSucceed, Failed onError) = 0;  // "WEB3AUTH_FAILED"

    // --- the wallet's items, read from the chain. An incomplete listing faults its task.

    virtual Task<std::vector<std::string>> GetAllTokens(const std::string& walletAddress) = 0;  // avatars,
    // in the format of AvatarStringUtil; "#" and such a text form an avatar id for the Avatar widget
    virtual Task<std::vector<Token>> GetAllLootCrates(const std::string& walletAddress) = 0;
    virtual Task<std::vector<Token>> GetAllMineBots(const std::string& walletAddress) = 0;

    // Removes the item from the wallet for good. The task never faults. The servers' reward arrives as a mail: wait for
    // IMailManager::FindMail("ConsumeEntity", tokenId) after a crate, or "NotifyNftBurned" after a bot, and open that
    // mail.
    virtual Task<BurnResponse> BurnLootCrate(const std::string& tokenId) = 0;
    virtual Task<BurnResponse> BurnMineBot(const std::string& tokenId) = 0;

    // The same crates and avatars, listed by the game's own service; nothing when that fails.
    virtual void GetPlayerInventoryChests(const std::string& walletAddress,
                                          std::function<void(const std::optional<std::vector<Token>>&)> callback) = 0;
    virtual void GetPlayerInventoryAvatars(
        const std::string& walletAddress,
        std::function<void(const std::optional<std::vector<std::string>>&)> callback) = 0;
    // Burns a crate through the servers, which return its rewards. Error: "Web3BurnItemFailed"
    virtual void OpenChest(const std::string& blockchainId,
                           std::function<void(const std::vector<RewardResult>&)> onSucceed, Failed onError) = 0;
    virtual Time GetNextChestOpenTime() const = 0;  // servers' clock, as for the other two times

    // --- wearing an avatar

    // `avatarId` is one of GetAllTokens(); an empty one takes off the wallet's avatar. Error: "Web3SetAvatarError_" and
    // one of Web3Errors or "Unknown"
    virtual void EquipAvatar(const std::string& avatarId, Done onSucceed, Failed onError) = 0;
    virtual Time GetNextSetAvatarTime() const = 0;

    // --- hero tokens for VNTR

    virtual void GetVNTRPrice(std::function<void(float dollars)> onSucceed,
                              Failed onError) = 0;  // "GetVNTRPriceFailed"
    // `index` is a row of GInitialTransaction::qcToUSD. An accepted conversion is pending until a mail "Web3" reports
    // its result. Error: "Web3MintVNTRError_" and one of Web3Errors or "Unknown"
    virtual void ConvertQLCoVNTR(int index, const std::string& address, Done onSucceed, Failed onError) = 0;
    virtual bool IsVNTRConversionPending() const = 0;
    virtual Time GetNextVNTRConvertTime() const = 0;
    virtual Task<bool> IsValidTonAddress(const std::string& address) = 0;
};

}  // namespace Korrund
