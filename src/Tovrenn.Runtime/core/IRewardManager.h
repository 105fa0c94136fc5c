#pragma once

#include <functional>
#include <optional>

#include "base/Signal.h"

namespace Corvane {
class Params;
}

namespace Korrund {

struct MetaReward;
struct MetaRewardsData;
struct RewardResult;

// The chest slots. Who asks for a reward hears exactly once; nothing means that it failed.
class IRewardManager {
public:
    using Done = std::function<void(bool succeeded)>;
    using Rewarded = std::function<void(const std::optional<RewardResult>& result)>;

    virtual ~IRewardManager() = default;

    [[nodiscard]] virtual Corvane::Subscription ListenRewardChanges(std::function<void()> callback) = 0;
    virtual MetaReward GetReward(int slot) = 0;  // an empty one with queue order -1 for a slot that doesn't exist
    virtual const MetaRewardsData& GetRewards() = 0;
    virtual void UnlockMetaReward(int slot, Done callback) = 0;
    virtual bool AreSlotFull() = 0;
    virtual void OpenMetaReward(int slot, Rewarded result) = 0;
    virtual void UnlockAndOpenMetaReward(int slot, Rewarded result) = 0;  // pays for a locked chest
    virtual void OpenMailReward(Rewarded result, const Corvane::Params& additionalData) = 0;
    virtual void DequeueReward(int slot, Done result) = 0;
    virtual void EnqueueReward(int slot, Done result) = 0;  // behind the last one that waits to be unlocked
};

}  // namespace Korrund
