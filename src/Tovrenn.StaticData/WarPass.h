#pragma once

#include <limits>
#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/StepRewards.h"

namespace Korrund {

struct WarpassDeal {
    int price = 0;
    int tiers = 0;
    double duration = 0;

    FIELDS(WarpassDeal, price, tiers, duration)
};

// A step of the pass, reached with this many tokens.
struct WarPassReward : StepRewards {
    int tokens = 0;

    FIELDS_FROM(WarPassReward, StepRewards, tokens)
};

struct PassEntry {
    EntityId pass = 0;

    FIELDS(PassEntry, pass)
};

struct WarChestLevel {
    int tokens = 0;  // tokens beyond the last step of the pass
    EntityId chest = 0;

    FIELDS(WarChestLevel, tokens, chest)
};

struct GWarChest : GData {
    std::string assetId;
    std::vector<WarChestLevel> levels;

    FIELDS_FROM(GWarChest, GData, assetId, levels)
};

// The step that a number of tokens has reached. Behind the last step, the levels of the war chest continue the count.
struct WarPassStepInfo {
    bool maxed = false;
    int currentStep = -1;
    int currentStepTokens = 0;
    int nextStepTokens = std::numeric_limits<int>::max();

    bool operator==(const WarPassStepInfo&) const = default;
};

struct GWarPassRewards : GData {
    std::vector<WarpassDeal> deals;
    EntityId chest = 0;  // GWarChest
    std::vector<WarPassReward> rewards;
    int skipTierPrice = 0;
    int price = 0;

    EntityId GetRewardForStep(int step, int tier, bool paid) const;
    WarPassStepInfo GetStepInfo(int tokens) const;

    FIELDS_FROM(GWarPassRewards, GData, deals, chest, rewards, skipTierPrice, price)
};

struct GWarPass : GData {
    EntityId rewards = 0;  // GWarPassRewards
    std::string assetId;

    // These read the reward table; without one they return 0 or nothing.
    const GWarPassRewards* GetRewards() const;
    int GetSkipTierPrice() const;
    int GetPrice() const;
    std::span<const WarpassDeal> GetDeals() const;
    std::span<const WarPassReward> GetRewardTable() const;
    const GWarChest* GetWarChest() const;
    EntityId GetRewardForStep(int step, int tier, bool paid) const;
    WarPassStepInfo GetStepInfo(int tokens) const;

    FIELDS_FROM(GWarPass, GData, rewards, assetId)
};

struct TierEntry {
    int medals = 0;

    FIELDS(TierEntry, medals)
};

struct GWarPassConfig : GData {
    EntityId defPass = 0;  // GWarPass
    std::vector<TierEntry> tiers;
    bool enableSkipTiers = false;

    FIELDS_FROM(GWarPassConfig, GData, defPass, tiers, enableSkipTiers)
};

}  // namespace Korrund
