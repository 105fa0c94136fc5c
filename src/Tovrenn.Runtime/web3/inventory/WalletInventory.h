#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/web3/inventory/InventoryPage.h"

namespace Korrund {

// The wallet at the bottom of the player's own profile: the template WalletInventory.
class WalletInventory : public Component {
public:
    Ref<Button> connectWalletBtn, disconnectWalletBtn, btnMarketMineBot, btnShopMineBot;
    Ref<StateSelector> walletConnectedSelector;
    Ref<LocalizeText> walletNumber;
    std::vector<Ref<Toggle>> inventoryTabs;
    Ref<SceneObject> inventoryPages;  // in the order of their tabs
    Ref<InventoryPage> crates, mineBots, avatars;
    Ref<Countdown> inventoryChestCountdown;
    Ref<SceneObject> readyText;  // shown while the remote settings forbid opening crates
    PARTS(connectWalletBtn, disconnectWalletBtn, btnMarketMineBot, btnShopMineBot, walletConnectedSelector,
          walletNumber, inventoryTabs, inventoryPages, crates, mineBots, avatars, inventoryChestCountdown, readyText)

    void ShowWallet(const std::string& address);  // an empty address: no wallet is connected
    void SetNextChestOpenTime(Time time);
    void ShowSample();  // example data for fake presenters

    void Created();

private:
    Subscriptions tabs_;
};

// Fills the WalletInventory and handles its taps while the profile is open.
class ProfileWallet {
public:
    ProfileWallet(PresenterBase& profile, const ScreenContext& context) : context_(context), popup_(profile) {}
    ~ProfileWallet() { Hide(); }

    std::function<void()> onMineBotShop;    // called by a button, which is hidden without it
    std::function<void()> onAvatarChanged;  // called when the player may be wearing another avatar

    void Show(WalletInventory& view);
    void Hide();

private:
    IWeb3Manager& Wallet() const { return *context_.Session().web3Manager(); }
    void Refresh();
    Routine Read();
    void ShowCrates(std::vector<Token> crates);
    void ShowMineBots(std::vector<Token> bots);
    void ShowAvatars(std::vector<std::string> avatars);
    Routine Connect();
    Routine Disconnect();

    const ScreenContext context_;
    Ref<WalletInventory> view_;
    PopupSlot popup_;
    Subscriptions whileShown_;
    RoutineHandle reading_, signing_;
};

}  // namespace Korrund
