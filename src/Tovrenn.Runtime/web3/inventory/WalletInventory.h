#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/web3/inventory/InventoryPage.h"

namespace Korrund {

// The wallet at the foot of the player's own profile: the template WalletInventory.
class WalletInventory : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Button> connectWalletBtn, disconnectWalletBtn, btnMarketMineBot, btnShopMineBot;
    Corvane::Ref<Corvane::StateSelector> walletConnectedSelector;
    Corvane::Ref<Corvane::LocalizeText> walletNumber;
    std::vector<Corvane::Ref<Corvane::Toggle>> inventoryTabs;
    Corvane::Ref<Corvane::SceneObject> inventoryPages;  // in the order of their tabs
    Corvane::Ref<InventoryPage> crates, mineBots, avatars;
    Corvane::Ref<Countdown> inventoryChestCountdown;
    Corvane::Ref<Corvane::SceneObject> readyText;  // crates can't be opened now
    PARTS(connectWalletBtn, disconnectWalletBtn, btnMarketMineBot, btnShopMineBot, walletConnectedSelector,
          walletNumber, inventoryTabs, inventoryPages, crates, mineBots, avatars, inventoryChestCountdown, readyText)

    void ShowWallet(const std::string& address);  // empty: none is connected
    void SetNextChestOpenTime(Corvane::Time time);
    void ShowSample();  // for fake presenters

    void Created();

private:
    Corvane::Subscriptions tabs_;
};

// Fills it, and answers its taps, while its profile is open.
class ProfileWallet {
public:
    ProfileWallet(Corvane::PresenterBase& profile, const ScreenContext& context) : context_(context), popup_(profile) {}
    ~ProfileWallet() { Hide(); }

    std::function<void()> onMineBotShop;    // without one, no button leads there
    std::function<void()> onAvatarChanged;  // he may wear another one now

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
