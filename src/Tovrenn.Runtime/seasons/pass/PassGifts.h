#pragma once

#include <optional>
#include <span>

#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

// A taste of the paid lane, the template PassGifts, in item slots.
class PassGifts : public Corvane::Component {
public:
    void SetContent(std::span<const std::optional<BattlepassRewardData>> rewards);
    void ShowSample();  // for a scene that is being designed
};

// What a deal takes off, in whole percent cut off in single precision. `share`: its price divided by the regular one.
std::string DiscountText(float share);

}  // namespace Korrund
