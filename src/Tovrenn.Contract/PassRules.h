#pragma once

#include <optional>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// What the screens and the servers must agree on about the battle pass.

namespace Korrund {

struct GWarPass;
struct StepRewards;
struct WarPassData;

const GWarPass* RulesOf(const WarPassData* pass);  // null without a pass, or for one that the data doesn't know
bool IsBought(const WarPassData& pass);

struct StepReward {
    EntityId item = NoEntity;
    int count = 0;
};
StepReward RewardIn(const StepRewards& row, int column, bool paid);  // none outside of the columns 0 to 2

int UncollectedRewards(const WarPassData& pass);  // that are reached and may be taken
int WarChestLevelOf(const WarPassData& pass);     // the highest that its tokens reach, from 0; -1 for none

struct PassDeal {
    int price = 0;  // gems
    Corvane::Time end;
};
// Of those that run and are cheaper than the regular price, the last.
std::optional<PassDeal> RunningDeal(const WarPassData& pass, Corvane::Time now);

}  // namespace Korrund
