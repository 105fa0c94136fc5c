#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct MetaCardsData;
struct RewardItem;

// One granted item in the form that reveals use.
struct UIRewardItem {
    EntityId id = 0;
    SpritePtr sprite{};  // picture of a card or a currency; null for heroes, emotes and avatars
    int amount = 0;
    int possessAmount = 0;  // for cards: the copies that the player had before
    int nextUpgrade = 0;    // for cards: the copies that the next level needs; INT_MAX at the last level
    bool isNewCard = false;

    // The rewards without the chests, in the same order. Empty when `playerCards`, his cards before, is null.
    static std::vector<UIRewardItem> FromMetaRewards(std::span<const RewardItem> rewards,
                                                     const MetaCardsData* playerCards);
    static std::optional<UIRewardItem> FromFeatureID(EntityId id);  // for an experience booster
};

// The contents of the season's chest for one division.
struct UIChestData {
    SpritePtr divisionIcon{};
    bool active = false;  // this is the player's division
    int goldMin = 0, goldMax = 0, cardMin = 0, cardMax = 0;
    int rareCard = 0, epicCard = 0, legendaryCard = 0;
    std::string assetId{};
};

}  // namespace Korrund
