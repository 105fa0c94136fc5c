/*
 * Fills the popups for single wallet items from a token or an avatar id. TokenLook supplies the
 * rarity text and the asset for crates and bots, while avatars are described by their id alone.
 * The samples at the end call the same setters with example data.
 */
#include "Tovrenn.Runtime/web3/inventory/InventoryViews.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Contract/AvatarString.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/web3/inventory/TokenLook.h"

namespace Korrund {

void PopupInventoryChest::SetChest(const Token& crate) {
    const TokenLook look = TokenLook::OfCrate(crate);
    // Shows the whole id, unlike the tiles of the inventory page, which show its last four
    // characters.
    chestName->SetIdWithArgs("gui", "popup_inventory_chest_chest_name", {crate.blockchainId});
    rarity->SetId("enum", look.rarityId);
    chestAssetLoader->LoadAsset(look.assetId);
}

void PopupInventoryChest::SetNextOpenTime(Time time) {
    // The crate is ready from the very second given, by the time of the server. Until then the
    // button is hidden.
    const bool isReady = time <= PluginManager::ServerTime();
    selector->SetState(isReady ? "ready" : "cooldown");
    btnOpen->Object().SetActive(isReady);
    countdown->SetEta(time);
}

void PopupInventoryMineBot::SetMineBot(const Token& bot) {
    const TokenLook look = TokenLook::OfMineBot(bot);
    botName->SetIdWithArgs("gui", "popup_inventory_minebot_name", {bot.blockchainId});
    rarity->SetId("enum", look.rarityId);
    assetLoader->LoadAsset(look.assetId);
}

void PopupInventoryAvatar::SetAvatarID(const std::string& id) {
    // The image needs the "#" in front, but the name is read from the bare id.
    avatar->SetID("#" + id);
    avatarName->SetPlainText(AvatarStringUtil::GetNameFromAvatar(id));
}

void PopupInventoryAvatar::SetEquipped(bool isEquipped) {
    selector->SetState(isEquipped ? "equipped" : "available");
    // An avatar that is already worn can't be equipped again from here.
    btnEquip->Object().SetActive(!isEquipped);
}

FAKE_PRESENTER(PopupInventoryChest, [](PopupInventoryChest& view) {
    // SetChest() puts all 78 digits of this id into the name.
    view.SetChest({"115792089237316195423570985008687907853269984665640564039457584007913129639935", "EPIC"});
    view.SetNextOpenTime({});
})

FAKE_PRESENTER(PopupInventoryMineBot, [](PopupInventoryMineBot& view) { view.SetMineBot({"80417", "RARE"}); })

FAKE_PRESENTER(PopupInventoryAvatar, [](PopupInventoryAvatar& view) {
    view.SetAvatarID(AvatarStringUtil::Encode("Moonlit Heron", "", "7"));
    view.SetEquipped(false);
})

}  // namespace Korrund
