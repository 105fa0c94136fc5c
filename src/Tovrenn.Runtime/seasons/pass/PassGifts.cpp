/*
 * Shows rewards of the paid lane in a template's item slots, each reward in the first free slot
 * that accepts it, and works out a deal's discount.
 */
#include "Tovrenn.Runtime/seasons/pass/PassGifts.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"

namespace Korrund {

ELEMENT(PassGiftSlot).Value("kind", &PassGiftSlot::kind).Value("item", &PassGiftSlot::item);
ELEMENT(PassGifts);

// An item of 0 and a kind of none accept anything; if both are set, both must match.
bool PassGiftSlot::Accepts(const BattlepassRewardData& reward) const {
    return (item == 0 || item == reward.rewardId) && (kind == ERewardType::none || kind == reward.rewardType);
}

void PassGifts::SetContent(std::span<const std::optional<BattlepassRewardData>> rewards) {
    std::vector<PassGiftSlot*> available;
    for (std::size_t index = 0; index < Object().ChildCount(); index++)
        if (auto* slot = Object().Child(index).Get<PassGiftSlot>()) available.push_back(slot);
    for (const std::optional<BattlepassRewardData>& reward : rewards) {
        if (!reward) continue;
        // Slots are tried in child order, so one that accepts anything should follow the specific
        // ones, or it takes their rewards. A reward that fits no free slot is left out.
        const auto slot = std::ranges::find_if(available, [&](const auto* free) { return free->Accepts(*reward); });
        if (slot == available.end()) continue;
        (*slot)->Object().SetActive(true);
        (*slot)->tile->SetReward(RewardTileData::Of(reward->rewardId, reward->quantity));
        available.erase(slot);
    }
    for (PassGiftSlot* slot : available) slot->Object().SetActive(false);
}

void PassGifts::ShowSample() {
    using Data = StaticDataManager;
    const auto* config = Data::GetEntityComponent<GWarPassConfig>(Data::GetInitialTransaction()->warPassConfig);
    std::vector<std::optional<BattlepassRewardData>> rewards;
    for (const WarPassReward& row : Data::GetEntityComponent<GWarPass>(config->defPass)->GetRewardTable())
        rewards.push_back(BattlepassRewardData{row.paidItem0, GetRewardType(row.paidItem0), row.paidCount0});
    SetContent(rewards);
}

// Cuts off and does not round: 2 of 3 gives 33, and 300 of 500 gives 39, because 0.6 as a float is
// slightly too large. regularPrice must not be 0.
int DiscountPercent(int price, int regularPrice) {
    const float discount = static_cast<float>(price) / static_cast<float>(regularPrice);
    return static_cast<int>((1 - discount) * 100);
}

}  // namespace Korrund
