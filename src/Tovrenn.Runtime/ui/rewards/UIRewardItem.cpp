#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"

#include <climits>

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

std::vector<UIRewardItem> UIRewardItem::FromMetaRewards(std::span<const RewardItem> rewards,
                                                        const MetaCardsData* playerCards, bool deduceRewards) {
    std::vector<UIRewardItem> items;
    if (!playerCards) return items;
    for (const RewardItem& reward : rewards) {
        if (StaticDataManager::GetEntityComponent<GItemStorage>(reward.id)) continue;
        UIRewardItem& item = items.emplace_back(UIRewardItem{.id = reward.id, .amount = static_cast<int>(reward.amount)});
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(reward.id);
        if (!card) continue;
        if (static_cast<RarityMode>(card->rarity) != RarityMode::Legendary) item.sprite = CardRenderer::GetCard(reward.id);
        if (const MetaCard* owned = playerCards->FindCardByID(reward.id)) {
            item.possessAmount = static_cast<int>(owned->amount) - (deduceRewards ? item.amount : 0);
            item.nextUpgrade = owned->upgradeCardAmount > 0 ? static_cast<int>(owned->upgradeCardAmount) : INT_MAX;
        } else {
            item.nextUpgrade = StaticDataManager::GetCardUpgradeAmount(reward.id, 0);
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
