/*
 * Converts granted rewards into the items that reveals show. FromMetaRewards combines each reward
 * with static data and with the player's cards from before the grant, which decide the copies
 * owned, the next upgrade and whether the card is new. FromFeatureID builds a single item from a
 * mastery feature, with its experience boost as the amount.
 */
#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"

#include <climits>

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// False for heroes, skins, emotes and avatars, which are shown by widgets of their own.
bool HasFace(EntityId id) {
    const auto* item = StaticDataManager::GetEntityComponent<GItem>(id);
    // Skins are ruled out before the test for cards, so a skin never gets as far as the rarity
    // check.
    if (!item || dynamic_cast<const GCardSkin*>(item)) return false;
    if (const auto* card = dynamic_cast<const GCard*>(item))
        return static_cast<RarityMode>(card->rarity) != RarityMode::Legendary;
    const auto type = static_cast<EntityType>(item->Rtti);
    return type != EntityType::Emote && type != EntityType::Avatar;
}

}  // namespace

std::vector<UIRewardItem> UIRewardItem::FromMetaRewards(std::span<const RewardItem> rewards,
                                                        const MetaCardsData* playerCards) {
    std::vector<UIRewardItem> items;
    if (!playerCards) return items;
    for (const RewardItem& reward : rewards) {
        // Items with storage are the chests, which get no entry; the result can therefore be
        // shorter than `rewards`, and indices don't match.
        if (StaticDataManager::GetEntityComponent<GItemStorage>(reward.id)) continue;
        UIRewardItem& item =
            items.emplace_back(UIRewardItem{.id = reward.id, .amount = static_cast<int>(reward.amount)});
        if (HasFace(reward.id)) item.sprite = CardRenderer::GetCard(reward.id);
        // Other items keep 0 for the copies and the next upgrade, and aren't marked as new.
        if (!StaticDataManager::GetEntityComponent<GCard>(reward.id)) continue;
        if (const MetaCard* owned = playerCards->FindCardByID(reward.id)) {
            item.possessAmount = static_cast<int>(owned->amount);
            // No upgrade amount means the last level. INT_MAX keeps the target out of reach, where
            // 0 would look like an upgrade that is already paid for.
            item.nextUpgrade = owned->upgradeCardAmount > 0 ? static_cast<int>(owned->upgradeCardAmount) : INT_MAX;
        } else {
            // The player doesn't have this card yet, so the target is the amount for level index 0
            // and the copies owned stay 0.
            item.nextUpgrade = StaticDataManager::GetCardUpgradeAmount(reward.id, 0);
            item.isNewCard = true;
        }
    }
    return items;
}

std::optional<UIRewardItem> UIRewardItem::FromFeatureID(EntityId id) {
    const auto* feature = StaticDataManager::GetEntityComponent<GMatchMasteryFeature>(id);
    if (!feature) return std::nullopt;
    return UIRewardItem{.id = id, .sprite = CardRenderer::GetCard(id), .amount = feature->xpBoost};
}

}  // namespace Korrund
