#pragma once

#include <optional>
#include <span>

#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

// A place for one gift. A scene may keep it for one `kind` of them, or for one `item`.
class PassGiftSlot : public Corvane::Component {
public:
    Corvane::Ref<RewardTile> tile;
    PARTS(tile)

    ERewardType kind = ERewardType::none;
    unsigned item = 0;

    bool Accepts(const BattlepassRewardData& reward) const;
};

// A taste of the paid lane, the template PassGifts: each gift takes the first free slot that accepts it. Gifts that
// find none aren't shown, slots that get none are hidden.
class PassGifts : public Corvane::Component {
public:
    void SetContent(std::span<const std::optional<BattlepassRewardData>> rewards);
    void ShowSample();  // for a scene that is being designed
};

// What a deal takes off, in whole percent rounded down.
int DiscountPercent(int price, int regularPrice);

}  // namespace Korrund
