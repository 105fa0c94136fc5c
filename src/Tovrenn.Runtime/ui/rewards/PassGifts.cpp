/*
 * Fills the preview of pass rewards and formats a discount label. SetContent hands the rewards and
 * the component's own object to ShowPassRewards. ShowSample builds such a list from the paid
 * column of the pass that `defPass` points to, and sends it through SetContent too.
 */
#include "Tovrenn.Runtime/ui/rewards/PassGifts.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/rewards/ItemInfo.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "base/Format.h"

namespace Korrund {

ELEMENT(PassGifts);

void PassGifts::SetContent(std::span<const std::optional<BattlepassRewardData>> rewards) {
    ShowPassRewards(Object(), rewards);
}

void PassGifts::ShowSample() {
    using Data = StaticDataManager;
    const auto* config = Data::GetEntityComponent<GWarPassConfig>(Data::GetInitialTransaction()->warPassConfig);
    std::vector<std::optional<BattlepassRewardData>> rewards;
    for (const WarPassReward& row : Data::GetEntityComponent<GWarPass>(config->defPass)->GetRewardTable())
        rewards.push_back(BattlepassRewardData{row.paidItem0, GetRewardType(row.paidItem0), row.paidCount0});
    SetContent(rewards);
}

// A `share` of 0.75 gives 0.25 * 100 = 25, so the text is "-25%".
std::string DiscountText(float share) {
    // Keeps the minus in front, in any script.
    return Format("\u200E-{0}%", static_cast<int>((1 - share) * 100));
}

}  // namespace Korrund
