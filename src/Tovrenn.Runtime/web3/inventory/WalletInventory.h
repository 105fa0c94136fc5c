#pragma once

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

}  // namespace Korrund
