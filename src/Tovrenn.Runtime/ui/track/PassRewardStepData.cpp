/*
 * Builds one lane's reward for a track step from a row of static data, as tile data with an
 * optional card frame.
 */
#include "Tovrenn.Runtime/ui/track/PassRewardStepData.h"

#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

TrackReward TrackReward::Of(const StepRewards& row, int column, bool paid, EntityId leagueId, const CardMap* frames) {
    const StepReward gift = RewardIn(row, column, paid);
    TrackReward reward{RewardTileData::Of(gift.item, gift.count, leagueId)};
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(gift.item);
    // Other items, or a call without `frames`, leave the frame null. `collected` and `collectable`
    // keep their default of false and are up to the caller.
    if (card && frames) reward.frame = frames->GetFrameForRarity(static_cast<int>(card->rarity));
    return reward;
}

bool TrackReward::IsCosmetic() const {
    return type == ERewardType::emote || type == ERewardType::skin || type == ERewardType::avatar;
}

}  // namespace Korrund
