#pragma once

#include "Tovrenn.Runtime/collection/mastery/RewardStepData.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

// The picture of a level's reward, with its amount if there is one: the template MasteryReward.
class HeroLevelsReward : public Component {
public:
    Ref<RewardTile> tile;
    Ref<Label> amount;
    PARTS(tile, amount)

    void SetReward(const RewardStepData& reward);
    void CheckPlayEmote() { tile->CheckPlayEmote(); }
};

}  // namespace Korrund
