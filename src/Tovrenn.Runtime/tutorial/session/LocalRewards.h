#pragma once

#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/tutorial/session/Refused.h"

namespace Korrund {

class LocalCards;
class LocalPlayer;
class LocalSession;
struct RewardData;

// The chest slots of the tutorial. All callbacks are called before the function returns.
class LocalRewards : public IRewardManager {
public:
    LocalRewards(LocalSession& session, LocalCards& cards, LocalPlayer& player)
        : session_(session), cards_(cards), player_(player) {}

    Subscription ListenRewardChanges(std::function<void()> callback) override;
    MetaReward GetReward(int slot) override;
    const MetaRewardsData& GetRewards() override;
    void UnlockMetaReward(int slot, Done callback) override;
    void OpenMetaReward(int slot, Rewarded result) override;

private:
    RewardData* FindChest(int slot) const;  // null for an empty or invalid slot
    void RewardItems(std::uint64_t chestId);

    LocalSession& session_;
    LocalCards& cards_;
    LocalPlayer& player_;
    MetaRewardsData data_;
    Signal<> onRewardChanged_;

    bool AreSlotFull() override { return false; }

    // clang-format off
    void UnlockAndOpenMetaReward(int, Rewarded) REFUSED
    void OpenMailReward(Rewarded, std::optional<bool>, int) REFUSED
    void DequeueReward(int, Done) REFUSED
    void EnqueueReward(int, Done) REFUSED
    void AwaitReward(RewardWaiter) REFUSED
    // clang-format on
};

}  // namespace Korrund
