#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Signal.h"

namespace Korrund {

struct MetaReward;
struct MetaRewardsData;
struct RewardResult;

// The chest slots. Who asks for a reward hears exactly once; nothing means that it failed. The
// answer may come after a screen has closed: a presenter hands in its callback through WhileAlive.
class IRewardManager {
public:
    using Done = std::function<void(bool succeeded)>;
    using Rewarded = std::function<void(const std::optional<RewardResult>& result)>;

    struct RewardWaiter {
        std::string source;  // for LogRewardAnalytics
        Rewarded result = {};
        bool hearsOfFailure = true;  // an opening that the servers call off ends its wait
    };

    virtual ~IRewardManager() = default;

    [[nodiscard]] virtual Corvane::Subscription ListenRewardChanges(std::function<void()> callback) = 0;
    virtual MetaReward GetReward(int slot) = 0;       // an empty one with queue order -1 for a slot that doesn't exist
    virtual const MetaRewardsData& GetRewards() = 0;  // empty ones when the library has none
    virtual void UnlockMetaReward(int slot, Done callback) = 0;  // `callback` stays until the next takes its place
    virtual bool AreSlotFull() = 0;
    virtual void OpenMetaReward(int slot, Rewarded result) = 0;
    virtual void UnlockAndOpenMetaReward(int slot, Rewarded result) = 0;  // pays for a locked chest
    virtual void OpenMailReward(Rewarded result, std::optional<bool> mint = {}, int mail = 0) = 0;  // `mail`: its place
    virtual void DequeueReward(int slot, Done result) = 0;
    virtual void EnqueueReward(int slot, Done result) = 0;  // behind the last one that waits to be unlocked

    // For every manager whose request is followed by a reward: the servers push that, and name no request. There is one
    // waiter at a time, who gets the first bundle of the next push; the one that he replaces gets nothing.
    virtual void AwaitReward(RewardWaiter waiter) = 0;
};

}  // namespace Korrund
