#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "base/Fields.h"
#include "base/Geometry.h"

namespace Korrund {

// The pictures of one kind of thing (heroes, offers, leagues) by the asset ids of the game's data.
struct AssetMap {
    struct ItemConfig {
        std::string id;
        std::string picture;  // name of the picture, see Pictures.h

        SpritePtr Picture() const;
        std::string NameLocId() const { return id + "_name"; }
        std::string DescLocId() const { return id + "_desc"; }

        FIELDS(ItemConfig, id, picture)
    };

    std::vector<ItemConfig> items;
    // An id without an item has the picture of its own name in the first of these folders that holds one.
    std::vector<std::string> folders{};
    mutable std::map<std::string, ItemConfig, std::less<>> found{};  // results of searches in the folders

    // Null when there is none. The pointer stays valid as long as the map.
    const ItemConfig* GetItemConfig(std::string_view itemId) const;

    FIELDS(AssetMap, items, folders)
};

// The map of the cards, with the looks of each rarity.
struct CardMap : AssetMap {
    std::vector<std::string> rarityColors, rarityFrameColors;  // names of theme colours, or #rrggbb
    std::vector<std::string> rarityFrames, rarityMasks;        // names of pictures, like the following
    std::string goldFrame, gemFrame, herocoinFrame, fortuneChestFrame;

    // Black for an unknown rarity.
    Color GetColorForRarity(int rarity) const;
    Color GetFrameColorForRarity(int rarity) const;
    // Null for an unknown rarity.
    SpritePtr GetFrameForRarity(int rarity) const;
    SpritePtr GetMaskForRarity(int rarity) const;
    SpritePtr GetFrameForResource(std::uint64_t id) const;
    SpritePtr GetFortuneChestCardFrame() const;

    FIELDS_FROM(CardMap, AssetMap, rarityColors, rarityFrameColors, rarityFrames, rarityMasks, goldFrame, gemFrame,
                herocoinFrame, fortuneChestFrame)
};

// Templates of objects by ids.
struct PrefabMap {
    struct ItemConfig {
        std::string id;
        std::string prefab;  // path of the content

        FIELDS(ItemConfig, id, prefab)
    };

    std::vector<ItemConfig> items;

    const ItemConfig* GetItemConfig(std::string_view itemId) const;

    FIELDS(PrefabMap, items)
};

}  // namespace Korrund
