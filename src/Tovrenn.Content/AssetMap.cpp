/*
 * Finds pictures and templates by id, and the looks of a card by its rarity. Items are searched
 * from front to back, so the first of two with the same id wins. An AssetMap then tries its
 * folders and keeps what it finds there in a mutable cache, so even a const lookup may change the
 * map. Rarities are indices into lists of names, which are resolved anew at each call.
 */
#include "Tovrenn.Content/AssetMap.h"

#include <algorithm>

#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/Theme.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Text.h"

namespace Korrund {
namespace {

template <class Item>
const Item* FindItem(const std::vector<Item>& items, std::string_view id) {
    const auto found = std::ranges::find(items, id, &Item::id);
    // An empty id matches nothing, even if an item has an empty id.
    return id.empty() || found == items.end() ? nullptr : &*found;
}

const std::string* AtRarity(const std::vector<std::string>& list, int rarity) {
    // With 4 names in the list, rarities 0 to 3 have one; -1 and 4 give null.
    return rarity >= 0 && rarity < std::ssize(list) ? &list[static_cast<std::size_t>(rarity)] : nullptr;
}

Color ColorAt(const std::vector<std::string>& list, int rarity) {
    const std::string* name = AtRarity(list, rarity);
    return name ? Theme::FindColor(*name) : Color{0, 0, 0, 1};
}

SpritePtr PictureAt(const std::vector<std::string>& list, int rarity) {
    const std::string* name = AtRarity(list, rarity);
    return name ? Pictures::Find(*name) : nullptr;
}

}  // namespace

RECORD(AssetMap::ItemConfig)
RECORD(AssetMap)
RECORD(CardMap)
RECORD(PrefabMap::ItemConfig)
RECORD(PrefabMap)

SpritePtr AssetMap::ItemConfig::Picture() const {
    return Pictures::Find(picture);
}

const AssetMap::ItemConfig* AssetMap::GetItemConfig(std::string_view itemId) const {
    if (const ItemConfig* item = FindItem(items, itemId)) return item;
    if (const auto known = found.find(itemId); known != found.end()) return &known->second;
    if (itemId.empty()) return nullptr;
    // Only hits are cached, under the id as it was given: "Frog" and "frog" get two entries with
    // the same picture, and an id that no folder holds is searched for again at each call.
    for (const std::string& folder : folders)
        if (const std::string picture = folder + "/" + LowerCase(itemId); Pictures::Has(picture))
            return &found.try_emplace(std::string(itemId), std::string(itemId), picture).first->second;
    return nullptr;
}
const PrefabMap::ItemConfig* PrefabMap::GetItemConfig(std::string_view itemId) const {
    return FindItem(items, itemId);
}

Color CardMap::GetColorForRarity(int rarity) const {
    return ColorAt(rarityColors, rarity);
}
Color CardMap::GetFrameColorForRarity(int rarity) const {
    return ColorAt(rarityFrameColors, rarity);
}
SpritePtr CardMap::GetFrameForRarity(int rarity) const {
    return PictureAt(rarityFrames, rarity);
}
SpritePtr CardMap::GetMaskForRarity(int rarity) const {
    return PictureAt(rarityMasks, rarity);
}

SpritePtr CardMap::GetFrameForResource(std::uint64_t id) const {
    // Any id other than those of gold and the H token gets the gem frame.
    return Pictures::Find(id == StaticDataManager::GoldId     ? goldFrame
                          : id == StaticDataManager::HTokenId ? herocoinFrame
                                                              : gemFrame);
}
SpritePtr CardMap::GetFortuneChestCardFrame() const {
    return Pictures::Find(fortuneChestFrame);
}

}  // namespace Korrund
