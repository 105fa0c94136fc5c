#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

class WalletInventory;

// Fills the wallet at the bottom of the player's own profile, and handles its taps while the profile is open. The
// template is WalletInventory.
class ProfileWallet {
public:
    ProfileWallet(PresenterBase& profile, const ScreenContext& context) : context_(context), popup_(profile) {}
    ~ProfileWallet() { Hide(); }

    std::function<void()> onMineBotShop;    // called by a button, which is hidden without it
    std::function<void()> onAvatarChanged;  // called when the player may be wearing another avatar

    void Show(SceneObject& inventory);
    void Hide();
    static void ShowSample(SceneObject& inventory);  // example data for fake presenters

private:
    IWeb3Manager& Wallet() const { return *context_.Session().web3Manager(); }
    void Refresh(bool keepsItems = false);  // true: until the new ones are there
    Routine Read(bool keepsItems);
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
