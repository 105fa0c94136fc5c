/*
 * Fills the pages of the wallet and sizes each page to its rows. ShowItems() turns a flat list of
 * items into rows of tiles, and the list calls the stored delegate to fill a row. The loading
 * flag, the item count and the name of the filled state are kept in the page, and each change ends
 * in UpdateState(), which derives the look from them.
 */
#include "Tovrenn.Runtime/web3/inventory/InventoryPage.h"

#include <algorithm>

#include "Engine/Layout/LayoutElement.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

void ShowNumber(LocalizeText& name, const char* textId, const std::string& number) {
    // Keeps the last four characters: "80417" becomes "0417", and "12" stays whole. std::min()
    // prevents the unsigned subtraction from wrapping around with short ids.
    name.SetIdWithArgs("gui", textId, {number.substr(number.size() - std::min<std::size_t>(number.size(), 4))});
}

}  // namespace

ELEMENT(InventoryChestWidget);
ELEMENT(InventoryMinerBotWidget);
ELEMENT(InventoryAvatarWidget);
ELEMENT(InventoryRow);
ELEMENT(InventoryPage).Value("filled", &InventoryPage::filled);

void InventoryChestWidget::SetData(const Token& crate) {
    const TokenLook look = TokenLook::OfCrate(crate);
    ShowNumber(*chestName, "popup_inventory_chest_chest_name", crate.blockchainId);
    rarity->SetId("enum", look.rarityId);
    chestAssetLoader->LoadAsset(look.assetId);
}

void InventoryMinerBotWidget::SetData(const Token& bot) {
    const TokenLook look = TokenLook::OfMineBot(bot);
    ShowNumber(*botName, "popup_inventory_minebot_name", bot.blockchainId);
    rarity->SetId("enum", look.rarityId);
    model->LoadAsset(look.assetId);
}

void InventoryPage::ShowLoading() {
    isLoading_ = true;
    UpdateState();
}

void InventoryPage::SetFilled(std::string state) {
    filled = std::move(state);
    UpdateState();
}

void InventoryPage::ShowItems(std::size_t count, Fill fill) {
    const std::size_t inRow = rows->widgetTemplate->Get<InventoryRow>()->tiles.size();
    // The delegate outlives this call, so it owns copies of `fill` and `count`. With 3 tiles in a
    // row, place 1 of row 2 shows item 7.
    rows->initializeDelegate = [fill = std::move(fill), count](SimplePoolableObject& widget, int rank) {
        const auto& tiles = static_cast<InventoryRow&>(widget).tiles;
        for (std::size_t place = 0; place < tiles.size(); place++) {
            const std::size_t index = static_cast<std::size_t>(rank) * tiles.size() + place;
            // Tiles past the last item are switched off, as a reused row may have shown items
            // there before.
            tiles[place]->Object().SetActive(index < count);
            if (index < count) fill(*tiles[place], index);
        }
    };
    // Rounds up so that a partly filled row counts: 7 items at 3 in a row need 3 rows. The
    // template must have at least one tile.
    rows->SetEntryCount(static_cast<int>((count + inRow - 1) / inRow));
    count_ = count;
    isLoading_ = false;
    UpdateState();
}

void InventoryPage::UpdateState() {
    status->SetState(isLoading_ ? "loading" : count_ == 0 ? "empty" : filled);
    auto& space = *rows->Object().Get<LayoutElement>();
    // The entry count still belongs to the previous items while loading, so the height is forced
    // to 0 then.
    space.preferred.y = isLoading_ ? 0 : rows->cellSize * static_cast<float>(rows->EntryCount());
    space.Refresh();
    rows->Object().SetActive(!isLoading_ && count_ > 0);
}

}  // namespace Korrund
