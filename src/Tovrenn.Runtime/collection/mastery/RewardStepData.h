#pragma once

#include <optional>
#include <vector>

#include "Tovrenn.Runtime/ui/rewards/RewardType.h"

// What the levels of a hero's mastery bring, and what they cost.

namespace Korrund {

struct HeroMasteryData;
struct RewardResult;

struct RewardStepData {
    EntityId item = 0;  // 0 for an attribute
    int xp = 0;         // of the whole road up to here
    ERewardType rewardType = ERewardType::none;
    int rewardQuantity = 0;  // of an attribute: percent
    std::string rewardAssetId{};
    bool isMilestone = false;
    bool completed = false;
};

// One step for each level. A badge takes the place of the reward that all heroes have there, and a reward of this
// hero's own takes the place of both.
std::vector<RewardStepData> MasteryRoadOf(EntityId heroCardId);

// What a hero has gained with the level that `mastery` tells: attributes, then chests, then items.
std::vector<RewardStepData> GetLevelUpRewards(const std::optional<RewardResult>& rewards,
                                              const std::optional<HeroMasteryData>& mastery);

struct MasteryBonuses {
    int damagePercent = 0, lifepointPercent = 0;
};
MasteryBonuses MasteryBonusesAt(EntityId heroCardId, int level);  // of all levels up to that one

std::optional<int> GemsToSkip(int xp, int xpLimit);  // none when no experience is missing, or it isn't sold

}  // namespace Korrund
