/*
 * Fills the wallet section of a profile and keeps it up to date. WalletInventory sets the state of
 * the widgets, while ProfileWallet subscribes to the wallet and the buttons in Show. Every wallet
 * update runs Refresh, which sets the address and the countdown and starts the routine Read; that
 * asks for crates, mine bots and avatars in turn and hands each answer to its page. Show has to
 * come before Refresh, which uses view_ unchecked. The slots reading_ and signing_ keep it to one
 * reading and one sign-in or sign-out at a time.
 */
#include "Tovrenn.Runtime/web3/inventory/WalletInventory.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/SceneFile/Element.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/web3/Screens.h"
#include "Tovrenn.Runtime/web3/inventory/Screens.h"

namespace Korrund {

ELEMENT(WalletInventory);

void WalletInventory::Created() {
    for (std::size_t page = 0; page < inventoryTabs.size(); page++)
        tabs_ += inventoryTabs[page]->onValueChanged.Connect(
            [this, page](bool isOn) { inventoryPages->Child(page).SetActive(isOn); });
}

void WalletInventory::ShowWallet(const std::string& address) {
    walletConnectedSelector->SetState(address.empty() ? "disconnected" : "connected");
    walletNumber->SetIdWithArgs("gui", "playerprofil_wallet_number", {address});
}

void WalletInventory::SetNextChestOpenTime(Time time) {
    inventoryChestCountdown->SetEta(time);
    crates->SetFilled(time > PluginManager::ServerTime() ? "cooldown" : "ready");
}

void WalletInventory::ShowSample() {
    Object().SetActive(true);
    ShowWallet("0x52908400098527886e0f7030069857d2e4169ee7");
    SetNextChestOpenTime({});
    crates->Show<InventoryChestWidget, Token>({{"1234567", "COMMON"}, {"42", "RARE"}, {"80417", "LEGENDARY"}},
                                              [](const Token&) {});
}

namespace {

constexpr double retrySeconds = 10;

std::vector<Token> Known(std::vector<Token> tokens, TokenLook (*look)(const Token&)) {
    std::erase_if(tokens, [look](const Token& token) { return look(token).rarityId.empty(); });
    return tokens;
}

}  // namespace

void ProfileWallet::ShowSample(SceneObject& inventory) {
    inventory.Get<WalletInventory>()->ShowSample();
}

void ProfileWallet::Show(SceneObject& inventory) {
    WalletInventory& view = *inventory.Get<WalletInventory>();
    view_ = &view;
    view.Object().SetActive(true);
    view.readyText->SetActive(!RemoteConfigManager::GetValue<bool>("feature_burn_lootcrate"));
    // Hiding the button when no shop callback is set is what lets the click handler below call
    // onMineBotShop without a check.
    view.btnShopMineBot->Object().SetActive(static_cast<bool>(onMineBotShop));
    // Old subscriptions go before new ones are added, otherwise a second Show would leave two
    // handlers on each button.
    whileShown_ = {};
    whileShown_ += Wallet().ListenUpdate([this] { Refresh(); });
    whileShown_ += view.btnShopMineBot->onClick.Connect([this] { onMineBotShop(); });
    whileShown_ += view.btnMarketMineBot->onClick.Connect([] {
        const auto market = RemoteConfigManager::GetValue<std::string>("marketplace_minebot_url");
        if (!market.empty()) System::OpenURL(market);
    });
    whileShown_ += view.connectWalletBtn->onClick.Connect([this] {
        // Sign-in and sign-out share signing_, so a click on either button is ignored while one of
        // them is still running.
        if (!signing_.Running()) signing_ = view_->StartRoutine(Connect());
    });
    whileShown_ += view.disconnectWalletBtn->onClick.Connect([this] {
        if (!signing_.Running()) signing_ = view_->StartRoutine(Disconnect());
    });
    Refresh();
}

void ProfileWallet::Hide() {
    reading_.Stop();
    signing_.Stop();
    whileShown_ = {};
    if (view_) view_->Object().SetActive(false);
}

// With keepsItems, which the crate and mine bot popups pass, the old items stay until the new
// answer replaces them. The running reading is stopped first, so that it can't fill the pages with
// the items of a wallet that has changed meanwhile.
void ProfileWallet::Refresh(bool keepsItems) {
    reading_.Stop();
    view_->ShowWallet(Wallet().WalletAddress());
    view_->SetNextChestOpenTime(Wallet().GetNextChestOpenTime());
    reading_ = view_->StartRoutine(Read(keepsItems));
}

Routine ProfileWallet::Read(bool keepsItems) {
    const std::string address = Wallet().WalletAddress();
    // Without an address the pages are emptied even if keepsItems is set, since the items belonged
    // to a wallet that is gone.
    if (!keepsItems || address.empty()) {
        ShowCrates({});
        ShowMineBots({});
        ShowAvatars({});
    }
    if (address.empty()) co_return;
    if (!keepsItems)
        for (const auto& page : {view_->crates, view_->mineBots, view_->avatars}) page->ShowLoading();

    // A page whose items can't be read is requested again and again, and shows that it is loading.
    bool hasCrates = false, hasMineBots = false, hasAvatars = false;
    // Each round requests only the pages that still lack an answer. If just the mine bots fail,
    // crates and avatars appear in the first round, and after 10 seconds the second asks for the
    // mine bots alone. The alert belongs to the first round, so it shows at most once per Read.
    for (bool isFirstTry = true;; isFirstTry = false) {
        if (!hasCrates) {
            const auto crates = Wallet().GetAllLootCrates(address);
            while (!crates.IsCompleted()) co_await NextFrame();
            // A cancelled task counts as failed too; Result() is read only once both are ruled
            // out.
            if ((hasCrates = !crates.IsFaulted() && !crates.IsCancelled())) ShowCrates(crates.Result());
        }
        if (!hasMineBots) {
            const auto mineBots = Wallet().GetAllMineBots(address);
            while (!mineBots.IsCompleted()) co_await NextFrame();
            if ((hasMineBots = !mineBots.IsFaulted() && !mineBots.IsCancelled())) ShowMineBots(mineBots.Result());
        }
        if (!hasAvatars) {
            const auto avatars = Wallet().GetAllTokens(address);
            while (!avatars.IsCompleted()) co_await NextFrame();
            if ((hasAvatars = !avatars.IsFaulted() && !avatars.IsCancelled())) ShowAvatars(avatars.Result());
        }
        if (hasCrates && hasMineBots && hasAvatars) co_return;
        // When items are kept, a page is told to show loading only here, after its request has
        // failed.
        if (!hasCrates) view_->crates->ShowLoading();
        if (!hasMineBots) view_->mineBots->ShowLoading();
        if (!hasAvatars) view_->avatars->ShowLoading();
        if (isFirstTry) FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "wallet_listing_failed"));
        co_await Seconds(retrySeconds);
    }
}

void ProfileWallet::ShowCrates(std::vector<Token> crates) {
    view_->crates->Show<InventoryChestWidget, Token>(
        Known(std::move(crates), TokenLook::OfCrate), [this](const Token& crate) {
            // The setting is read at each click, so a change of it takes effect without listing
            // the tokens again.
            if (RemoteConfigManager::GetValue<bool>("feature_burn_lootcrate"))
                ShowInventoryChest(popup_, context_, crate, [this] { Refresh(true); });
        });
}

void ProfileWallet::ShowMineBots(std::vector<Token> bots) {
    view_->mineBots->Show<InventoryMinerBotWidget, Token>(
        Known(std::move(bots), TokenLook::OfMineBot), [this](const Token& bot) {
            if (RemoteConfigManager::GetValue<bool>("feature_burn_minebot"))
                ShowInventoryMineBot(popup_, context_, bot, [this] { Refresh(true); });
        });
}

void ProfileWallet::ShowAvatars(std::vector<std::string> avatars) {
    view_->avatars->Show<InventoryAvatarWidget, std::string>(std::move(avatars), [this](const std::string& id) {
        ShowInventoryAvatar(popup_, context_, id, onAvatarChanged);
    });
}

Routine ProfileWallet::Connect() {
    co_await ConnectWallet(Wallet(), "profile");
}

Routine ProfileWallet::Disconnect() {
    const std::string text = Localisation::GetLocaleText("gui", "loading_disconnecting_wallet");
    const auto waiting = std::make_shared<LoadingPresenter>(context_.Views(), text);
    popup_.Show(waiting);
    const Task<> logout = Wallet().PassportLogout();
    while (!logout.IsCompleted()) co_await NextFrame();
    // The waiting popup is hidden whether the logout worked or not, and the routine waits for that
    // before it shows an error.
    co_await waiting->Hide();
    if (logout.IsFaulted()) FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "wallet_disconnect_failed"));
}

}  // namespace Korrund
