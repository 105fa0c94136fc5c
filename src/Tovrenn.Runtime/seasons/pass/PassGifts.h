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

// What a deal takes off, in whole percent rounded down.
int DiscountPercent(int price, int regularPrice);

}  // namespace Korrund
