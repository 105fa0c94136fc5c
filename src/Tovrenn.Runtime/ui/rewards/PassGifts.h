#pragma once

#include <optional>
#include <span>

#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

// A preview of the paid lane's rewards: the template PassGifts.
class PassGifts : public Component {
public:
    void SetContent(std::span<const std::optional<BattlepassRewardData>> rewards);
    void ShowSample();  // example for scenes that are being designed
};

// The discount in whole percent, rounded down in single precision. `share`: the deal's price divided by the regular
// price.
std::string DiscountText(float share);

}  // namespace Korrund
