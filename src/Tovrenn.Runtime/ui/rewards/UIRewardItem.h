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

// One granted item, as the reveals show it.
struct UIRewardItem {
    EntityId id = 0;
    Corvane::SpritePtr sprite{};  // the face of a card or a currency; none for heroes, emotes and avatars
    int amount = 0;
    int possessAmount = 0;  // of a card: the copies that the player had before
    int nextUpgrade = 0;    // of a card: the copies that its next level takes; the largest int at the last one

    // In their order, without the chests; none without cards. `deduceRewards`: the cards include these rewards already.
    static std::vector<UIRewardItem> FromMetaRewards(std::span<const RewardItem> rewards,
                                                     const MetaCardsData* playerCards, bool deduceRewards);
    static std::optional<UIRewardItem> FromFeatureID(EntityId id);  // of a booster of experience
};

// What the season's chest holds in one division.
struct UIChestData {
    Corvane::SpritePtr divisionIcon{};
    bool active = false;  // the player's division
    int goldMin = 0, goldMax = 0, cardMin = 0, cardMax = 0;
    int rareCard = 0, epicCard = 0, legendaryCard = 0;
    std::string assetId{};
};

}  // namespace Korrund
