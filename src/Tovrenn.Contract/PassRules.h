#pragma once

#include <optional>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// The rules of the battle pass that screens and servers share.

namespace Korrund {

struct GWarPass;
struct StepRewards;
struct WarPassData;

const GWarPass* RulesOf(const WarPassData* pass);  // null without a pass, or for an unknown one
bool IsBought(const WarPassData& pass);

struct StepReward {
    EntityId item = NoEntity;
    int count = 0;
};
StepReward RewardIn(const StepRewards& row, int column, bool paid);  // empty for columns other than 0 to 2

int UncollectedRewards(const WarPassData& pass);  // number of reached rewards that the player may collect
int WarChestLevelOf(const WarPassData& pass);     // highest level that its tokens reach, from 0; -1 for none

struct PassDeal {
    int price = 0;  // gems
    Time end;
};
// The last of the running deals that are cheaper than the regular price.
std::optional<PassDeal> RunningDeal(const WarPassData& pass, Time now);

}  // namespace Korrund
