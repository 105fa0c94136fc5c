/*
 * Declares the reward manager of the lobby, which answers calls from the interface through
 * requests and finishes them when the servers' pushes arrive. Between the two, the pending work
 * lives in one unlock callback and one reward waiter, so neither kind can have two calls pending.
 */
#pragma once

#include "Tovrenn.Interop/Sender.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"

namespace Korrund {

class IMailManager;
class MetaCache;
struct PlayerDoc;

class LobbyRewards : public IRewardManager {
public:
    LobbyRewards(const PlayerDoc& document, MetaCache& cache, IMailManager& mails)
        : document_(document), cache_(cache), mails_(mails) {}

    Subscription ListenRewardChanges(std::function<void()> callback) override;
    MetaReward GetReward(int slot) override;
    const MetaRewardsData& GetRewards() override;
    void UnlockMetaReward(int slot, Done callback) override;
    bool AreSlotFull() override;
    void OpenMetaReward(int slot, Rewarded result) override;
    void UnlockAndOpenMetaReward(int slot, Rewarded result) override;
    void OpenMailReward(Rewarded result, std::optional<bool> mint, int mail) override;
    void DequeueReward(int slot, Done result) override;
    void EnqueueReward(int slot, Done result) override;
    void AwaitReward(RewardWaiter waiter) override;

    // Handlers for the servers' pushes.
    void OnItemsResult(const std::string& json);
    void OnRewardFailed();
    void OnUnlocked(bool succeeded);

private:
    void AwaitOpening(bool isUnderWay, Rewarded result);
    void SendQueue(int slot, std::uint32_t value, Done result);

    // The document, the cache and the mail manager are held by reference and must outlive this
    // object.
    const PlayerDoc& document_;
    MetaCache& cache_;
    IMailManager& mails_;
    // A second unlock replaces the callback of an earlier one that is still pending.
    Done unlockMetaCallback_;
    // Empty while no reward is expected.
    std::optional<RewardWaiter> waiter_;
    Sender sender_;
};

}  // namespace Korrund
