#pragma once

#include <functional>
#include <utility>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/CowAssetLoader.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.Runtime/web3/inventory/TokenLook.h"

// The items of a wallet, page by page.

namespace Korrund {

// An item on a page of the wallet, which is a button.
class InventoryTile : public Component {
public:
    void SetClick(std::function<void()> tapped) { click_ = Object().Get<Button>()->onClick.Connect(std::move(tapped)); }

private:
    Subscription click_;
};

class InventoryChestWidget : public InventoryTile {
public:
    Ref<LocalizeText> chestName, rarity;
    Ref<ChestAssetLoader> chestAssetLoader;
    PARTS(chestName, rarity, chestAssetLoader)

    void SetData(const Token& crate);
};

class InventoryMinerBotWidget : public InventoryTile {
public:
    Ref<LocalizeText> botName, rarity;
    Ref<CowAssetLoader> model;
    PARTS(botName, rarity, model)

    void SetData(const Token& bot);
};

class InventoryAvatarWidget : public InventoryTile {
public:
    Ref<Avatar> avatar;
    PARTS(avatar)

    void SetData(const std::string& avatarId) { avatar->SetID("#" + avatarId); }
};

class InventoryRow : public SimplePoolableObject {
public:
    std::vector<Ref<InventoryTile>> tiles;
    PARTS(tiles)
};

// The items of one kind. The page's height fits all items; only the visible rows are filled.
class InventoryPage : public Component {
public:
    Ref<StateSelector> status;  // "loading", "empty", or the value of `filled`
    Ref<PoolableList> rows;
    PARTS(status, rows)

    std::string filled = "ready";  // state of the page when it has items

    void ShowLoading();
    void SetFilled(std::string state);

    template <class Tile, class Item>
    void Show(std::vector<Item> items, std::function<void(const Item&)> tapped) {
        const std::size_t count = items.size();
        ShowItems(count,
                  [items = std::move(items), tapped = std::move(tapped)](InventoryTile& tile, std::size_t index) {
                      static_cast<Tile&>(tile).SetData(items[index]);
                      tile.SetClick([tapped, item = items[index]] { tapped(item); });
                  });
    }

private:
    using Fill = std::function<void(InventoryTile& tile, std::size_t index)>;
    void ShowItems(std::size_t count, Fill fill);
    void UpdateState();

    std::size_t count_ = 0;
    bool isLoading_ = false;
};

}  // namespace Korrund
