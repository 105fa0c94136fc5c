#pragma once

#include <optional>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Enum.h"

namespace Korrund {

struct RewardTileData;

ENUM(EQuestReward, gold, gems, card, chest, token, htoken)

struct QuestRewardData {
    EQuestReward type{};
    EntityId staticId = 0;
    std::string assetId{};
    int quantity = 0;
    int possessQuantity = 0, nextLevelQuantity = 1;  // copies that the player owns, and that the next level needs

    static std::optional<QuestRewardData> OfQuest(EntityId questId);  // the first reward; empty if it isn't an item
    int Tokens() const { return type == EQuestReward::token ? quantity : 0; }
    RewardTileData Tile() const;  // returns an empty tile for tokens
};

}  // namespace Korrund
