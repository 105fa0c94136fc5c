#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/web3/inventory/InventoryPage.h"

namespace Korrund {

// The wallet at the bottom of the player's own profile: the template WalletInventory.
class WalletInventory : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Button> connectWalletBtn, disconnectWalletBtn, btnMarketMineBot, btnShopMineBot;
    Corvane::Ref<Corvane::StateSelector> walletConnectedSelector;
    Corvane::Ref<Corvane::LocalizeText> walletNumber;
    std::vector<Corvane::Ref<Corvane::Toggle>> inventoryTabs;
    Corvane::Ref<Corvane::SceneObject> inventoryPages;  // in the order of their tabs
    Corvane::Ref<InventoryPage> crates, mineBots, avatars;
    Corvane::Ref<Countdown> inventoryChestCountdown;
    Corvane::Ref<Corvane::SceneObject> readyText;  // shown while the remote settings forbid opening crates
    PARTS(connectWalletBtn, disconnectWalletBtn, btnMarketMineBot, btnShopMineBot, walletConnectedSelector,
          walletNumber, inventoryTabs, inventoryPages, crates, mineBots, avatars, inventoryChestCountdown, readyText)

    void ShowWallet(const std::string& address);  // an empty address: no wallet is connected
    void SetNextChestOpenTime(Corvane::Time time);
    void ShowSample();  // example data for fake presenters

    void Created();

private:
    Corvane::Subscriptions tabs_;
};

// Fills the WalletInventory and handles its taps while the profile is open.
class ProfileWallet {
public:
    ProfileWallet(Corvane::PresenterBase& profile, const ScreenContext& context) : context_(context), popup_(profile) {}
    ~ProfileWallet() { Hide(); }

    std::function<void()> onMineBotShop;    // called by a button, which is hidden without it
    std::function<void()> onAvatarChanged;  // called when the player may be wearing another avatar

    void Show(WalletInventory& view);
    void Hide();

private:
    IWeb3Manager& Wallet() const { return *context_.Session().web3Manager(); }
    void Refresh();
    Corvane::Routine Read();
    void ShowCrates(std::vector<Token> crates);
    void ShowMineBots(std::vector<Token> bots);
    void ShowAvatars(std::vector<std::string> avatars);
    Corvane::Routine Connect();
    Corvane::Routine Disconnect();

    const ScreenContext context_;
    Corvane::Ref<WalletInventory> view_;
    Corvane::PopupSlot popup_;
    Corvane::Subscriptions whileShown_;
    Corvane::RoutineHandle reading_, signing_;
};

}  // namespace Korrund
