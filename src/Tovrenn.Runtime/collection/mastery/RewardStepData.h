#pragma once

#include <optional>
#include <vector>

#include "Tovrenn.Runtime/ui/rewards/RewardType.h"

// The rewards and costs of a hero's mastery levels.

namespace Korrund {

struct HeroMasteryData;
struct RewardResult;

struct RewardStepData {
    EntityId item = 0;  // 0 when the reward is an attribute
    int xp = 0;         // total experience needed to reach this step
    ERewardType rewardType = ERewardType::none;
    int rewardQuantity = 0;  // in percent for an attribute
    std::string rewardAssetId{};
    bool isMilestone = false;
    bool completed = false;
};

// One step for each level. A badge replaces the reward that all heroes get at that level, and a reward of this hero
// alone replaces both.
std::vector<RewardStepData> MasteryRoadOf(EntityId heroCardId);

// The rewards of the level in `mastery`: attributes or a badge, then chests, then items.
std::vector<RewardStepData> GetLevelUpRewards(const std::optional<RewardResult>& rewards,
                                              const std::optional<HeroMasteryData>& mastery);

struct MasteryBonuses {
    int damagePercent = 0, lifepointPercent = 0;
};
MasteryBonuses MasteryBonusesAt(EntityId heroCardId, int level);  // sum of all levels up to `level`

std::optional<int> GemsToSkip(int xp, int xpLimit);  // empty when no experience is missing or it can't be bought

}  // namespace Korrund
