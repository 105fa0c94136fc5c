/*
 * Looks up the rewards, prices and progress of a war pass. A GWarPass holds just the id of its
 * reward table, so its getters fetch that table through GetRewards and hand the question on. The
 * table answers from its rows, and for tokens beyond the last step it goes on through the levels
 * of its war chest. GetStepInfo needs rows and levels in ascending order of tokens, because it
 * stops at the first one that isn't reached.
 */
#include "Tovrenn.StaticData/WarPass.h"

#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

RECORD(WarpassDeal)
RECORD(WarPassReward)
RECORD(PassEntry)
RECORD(WarChestLevel)
RECORD(GWarChest)
RECORD(GWarPassRewards)
RECORD(GWarPass)
RECORD(TierEntry)
RECORD(GWarPassConfig)

EntityId GWarPassRewards::GetRewardForStep(int step, int tier, bool paid) const {
    // The sign is tested first, because the cast would turn a negative step into a huge index.
    if (step < 0 || static_cast<std::size_t>(step) >= rewards.size()) return 0;
    const WarPassReward& row = rewards[static_cast<std::size_t>(step)];
    switch (tier) {
        case 0:
            return paid ? row.paidItem0 : row.freeItem0;
        case 1:
            return paid ? row.paidItem1 : row.freeItem1;
        case 2:
            return paid ? row.paidItem2 : row.freeItem2;
        default:
            return 0;
    }
}

// With steps at 0, 10 and 30 tokens, 15 tokens give currentStep 1, which runs from 10 to 30. An
// empty table leaves the defaults, with currentStep -1.
WarPassStepInfo GWarPassRewards::GetStepInfo(int tokens) const {
    WarPassStepInfo info;
    for (const WarPassReward& step : rewards) {
        if (tokens < step.tokens) {
            info.nextStepTokens = step.tokens;
            return info;
        }
        info.currentStepTokens = step.tokens;
        info.currentStep++;
    }
    if (rewards.empty()) return info;
    info.maxed = true;
    // The stretch behind the last step counts as a step of its own. After steps at 0, 10 and 30
    // and with chest levels at 5 and 12, 37 tokens give step 4, from 35 to 42.
    info.currentStep++;
    const int end = rewards.back().tokens;
    const auto* warChest = StaticDataManager::GetEntityComponent<GWarChest>(chest);
    if (!warChest) return info;
    for (const WarChestLevel& level : warChest->levels) {
        if (tokens - end < level.tokens) {
            info.nextStepTokens = end + level.tokens;
            return info;
        }
        info.currentStepTokens = end + level.tokens;
        info.currentStep++;
    }
    // With the last level reached, nextStepTokens keeps the maximum of int.
    return info;
}

const GWarPassRewards* GWarPass::GetRewards() const {
    return StaticDataManager::GetEntityComponent<GWarPassRewards>(rewards);
}

int GWarPass::GetSkipTierPrice() const {
    const GWarPassRewards* table = GetRewards();
    return table ? table->skipTierPrice : 0;
}

int GWarPass::GetPrice() const {
    const GWarPassRewards* table = GetRewards();
    return table ? table->price : 0;
}

std::span<const WarpassDeal> GWarPass::GetDeals() const {
    const GWarPassRewards* table = GetRewards();
    return table ? std::span(table->deals) : std::span<const WarpassDeal>();
}

std::span<const WarPassReward> GWarPass::GetRewardTable() const {
    const GWarPassRewards* table = GetRewards();
    return table ? std::span(table->rewards) : std::span<const WarPassReward>();
}

const GWarChest* GWarPass::GetWarChest() const {
    const GWarPassRewards* table = GetRewards();
    return table ? StaticDataManager::GetEntityComponent<GWarChest>(table->chest) : nullptr;
}

EntityId GWarPass::GetRewardForStep(int step, int tier, bool paid) const {
    const GWarPassRewards* table = GetRewards();
    return table ? table->GetRewardForStep(step, tier, paid) : 0;
}

WarPassStepInfo GWarPass::GetStepInfo(int tokens) const {
    const GWarPassRewards* table = GetRewards();
    return table ? table->GetStepInfo(tokens) : WarPassStepInfo();
}

}  // namespace Korrund
