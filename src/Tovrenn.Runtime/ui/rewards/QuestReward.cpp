/*
 * Turns the first reward of a quest into display data and that into a tile. OfQuest looks up the
 * quest and its item, and classifies the item by its id; Tile then maps the result to the form
 * that RewardTile shows.
 */
#include "Tovrenn.Runtime/ui/rewards/QuestReward.h"

#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

EQuestReward QuestRewardTypeOf(EntityId item) {
    switch (item) {
        case StaticDataManager::GoldId:
            return EQuestReward::gold;
        case StaticDataManager::GemsId:
            return EQuestReward::gems;
        case StaticDataManager::HTokenId:
            return EQuestReward::htoken;
        case StaticDataManager::BTokenId:
            return EQuestReward::token;
        default:
            // Whatever is neither one of the currencies above nor a card counts as a chest, so the
            // type doesn't prove that the item has a chest component.
            return StaticDataManager::GetEntityComponent<GCard>(item) ? EQuestReward::card : EQuestReward::chest;
    }
}

}  // namespace

std::optional<QuestRewardData> QuestRewardData::OfQuest(EntityId questId) {
    const auto* quest = StaticDataManager::GetEntityComponent<GQuest>(questId);
    if (!quest || quest->rewards.empty()) return std::nullopt;
    const GQuestReward& reward = quest->rewards.front();
    const auto* item = StaticDataManager::GetEntityComponent<GItem>(reward.item);
    if (!item) return std::nullopt;
    return QuestRewardData{QuestRewardTypeOf(reward.item), reward.item, item->assetId, reward.amount};
}

RewardTileData QuestRewardData::Tile() const {
    // Built directly, because GetRewardType in RewardTileData::Of accepts fewer items as chests
    // and would return none for the rest.
    if (type == EQuestReward::chest) return {ERewardType::chest, staticId, assetId, quantity};
    return type == EQuestReward::token ? RewardTileData() : RewardTileData::Of(staticId, quantity);
}

}  // namespace Korrund
