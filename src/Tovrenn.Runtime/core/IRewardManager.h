#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Signal.h"

namespace Korrund {

struct MetaReward;
struct MetaRewardsData;
struct RewardResult;

// The chest slots. The callback of a reward is called exactly once, with nothing on failure. It may be called after the
// screen has closed: presenters must wrap it in WhileAlive.
class IRewardManager {
public:
    using Done = std::function<void(bool succeeded)>;
    using Rewarded = std::function<void(const std::optional<RewardResult>& result)>;

    struct RewardWaiter {
        std::string source;  // for LogRewardAnalytics
        Rewarded result = {};
        bool hearsOfFailure = true;  // a failed opening that the servers report ends this wait
    };

    virtual ~IRewardManager() = default;

    [[nodiscard]] virtual Subscription ListenRewardChanges(std::function<void()> callback) = 0;
    virtual MetaReward GetReward(int slot) = 0;  // for a slot that doesn't exist: an empty reward with queue order -1
    virtual const MetaRewardsData& GetRewards() = 0;             // empty rewards when the library has none
    virtual void UnlockMetaReward(int slot, Done callback) = 0;  // a later `callback` replaces this one
    virtual bool AreSlotFull() = 0;
    virtual void OpenMetaReward(int slot, Rewarded result) = 0;
    virtual void UnlockAndOpenMetaReward(int slot, Rewarded result) = 0;  // pays for a chest that is still locked
    virtual void OpenMailReward(Rewarded result, std::optional<bool> mint = {}, int mail = 0) = 0;  // `mail`: index
    virtual void DequeueReward(int slot, Done result) = 0;
    virtual void EnqueueReward(int slot, Done result) = 0;  // puts the chest at the end of the queue for unlocking

    // For managers whose request is followed by a reward. The servers push rewards without naming the request. So there
    // is only one waiter, which gets the first bundle of the next push; a waiter that is replaced gets nothing.
    virtual void AwaitReward(RewardWaiter waiter) = 0;
};

}  // namespace Korrund
