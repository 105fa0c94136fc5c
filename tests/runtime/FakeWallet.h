/*
 * Stands in for the web3 manager without any network. Sign-in is the one operation that stays
 * pending: PassportLogin hands out the task of the current source, and End completes it with the
 * outcome that the test chose. The other calls answer before they return, through their callbacks
 * or through tasks that Ended has already completed. The connection flag is shared by sign-in,
 * sign-out and the questions about address and server.
 */
#pragma once

#include <utility>

#include "Tovrenn.Runtime/core/IWeb3Manager.h"

namespace Korrund {

// A wallet for tests of screens. It is empty, and connected after End(true). Tests override the functions that they
// need.
class FakeWallet : public IWeb3Manager {
public:
    static constexpr const char* Address = "0x00000000000000000000000000000000000000aa";

    void End(bool connected) {  // ends the player's sign-in
        // Set before the task completes, so that code resumed by the result already finds the
        // final state.
        isConnected = connected;
        // Puts a fresh source in place before the old one completes. A later PassportLogin
        // therefore gets a new pending task, and a retry can be ended separately.
        std::exchange(login, {}).SetResult();
    }
    TaskSource<> login;
    bool isConnected = false;
    // Raised here by PassportLogout but not by End, so a test that needs an update after sign-in
    // has to raise it itself.
    Signal<> onUpdate;

    Subscription ListenUpdate(Done callback) override { return onUpdate.Connect(std::move(callback)); }
    bool IsInit() const override { return true; }
    bool IsPassportConnected() const override { return isConnected; }
    std::string WalletAddress() const override { return isConnected ? Address : ""; }
    bool IsWeb3PopupShow() const override { return wasShown_; }
    void SetIsWeb3PopupShow(bool shown) override { wasShown_ = shown; }
    Task<> PassportLogin() override { return login.GetTask(); }
    Task<> ReLogin() override { return Ended(); }
    Task<> PassportLogout() override {
        isConnected = false;
        // Comes after the flag is cleared, so listeners that ask for the address get an empty one.
        onUpdate();
        return Ended();
    }

    bool IsConnectedWithServer() const override { return isConnected; }
    bool IsProving() const override { return false; }
    void GetMessageToSign(const std::string& message, std::function<void(const std::string&)> onSucceed,
                          Failed) override {
        // Passes the text on unchanged, as SignMessage does, so the "signature" equals the message
        // that was asked for.
        onSucceed(message);
    }
    void SignMessage(const std::string& message, std::function<void(const std::string&)> onSucceed, Failed) override {
        onSucceed(message);
    }
    void AuthenticateWithGameServer(const std::string&, const std::string&, Done onSucceed, Failed) override {
        onSucceed();
    }

    Task<std::vector<std::string>> GetAllTokens(const std::string&) override {
        return Ended<std::vector<std::string>>();
    }
    Task<std::vector<Token>> GetAllLootCrates(const std::string&) override { return Ended<std::vector<Token>>(); }
    Task<std::vector<Token>> GetAllMineBots(const std::string&) override { return Ended<std::vector<Token>>(); }
    Task<BurnResponse> BurnLootCrate(const std::string&) override { return Ended<BurnResponse>(); }
    Task<BurnResponse> BurnMineBot(const std::string&) override { return Ended<BurnResponse>(); }
    void GetPlayerInventoryChests(const std::string&,
                                  std::function<void(const std::optional<std::vector<Token>>&)> callback) override {
        // Gives no list at all, which is different from a list without entries; the avatars below
        // do the same.
        callback(std::nullopt);
    }
    void GetPlayerInventoryAvatars(
        const std::string&, std::function<void(const std::optional<std::vector<std::string>>&)> callback) override {
        callback(std::nullopt);
    }
    void OpenChest(const std::string&, std::function<void(const std::vector<RewardResult>&)>, Failed onError) override {
        // The only operation that reports failure by itself; a test of a successful opening has to
        // override it.
        onError("Web3BurnItemFailed");
    }
    Time GetNextChestOpenTime() const override { return {}; }

    void EquipAvatar(const std::string&, Done onSucceed, Failed) override { onSucceed(); }
    Time GetNextSetAvatarTime() const override { return {}; }

    void GetVNTRPrice(std::function<void(float)> onSucceed, Failed) override { onSucceed(0.5F); }
    void ConvertQLCoVNTR(int, const std::string&, Done onSucceed, Failed) override { onSucceed(); }
    bool IsVNTRConversionPending() const override { return false; }
    Time GetNextVNTRConvertTime() const override { return {}; }
    // The value is bool{}, that is false, so every address counts as invalid.
    Task<bool> IsValidTonAddress(const std::string&) override { return Ended<bool>(); }

protected:
    // Returns a task that is already complete. Without arguments the result is T{}, such as an
    // empty vector or false; the void case is separate because its SetResult takes no value.
    template <class T = void>
    static Task<T> Ended(auto... result) {
        const TaskSource<T> source;
        if constexpr (std::is_void_v<T>)
            source.SetResult();
        else
            source.SetResult(T{result...});
        return source.GetTask();
    }

private:
    bool wasShown_ = false;
};

}  // namespace Korrund
