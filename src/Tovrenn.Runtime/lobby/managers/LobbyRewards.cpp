/*
 * Manages the player's reward slots: their contents and queue, unlocking, and opening. Slot
 * contents come from MetaCache, while the queue comes from the player's document, and GetRewards
 * joins the two. Opening takes two steps: a request is started, then a single waiter is stored
 * until OnItemsResult delivers the reward or OnRewardFailed ends the wait. Unlocking has its own
 * stored callback, which OnUnlocked calls.
 */
#include "Tovrenn.Runtime/lobby/managers/LobbyRewards.h"

#include <algorithm>
#include <numeric>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/RewardAnalytics.h"
#include "Tovrenn.Runtime/lobby/managers/MetaCache.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

const MetaRewardsData noRewards;

// Renumbers the queued slots 1, 2, 3, keeping their order.
void NormalizeQueue(std::vector<std::uint32_t>& queue) {
    // Sorts slot indices, not the values, so each new place can be written back to its own slot.
    // Values 5, NotQueued and 2 become 2, NotQueued and 1. Equal values keep the order of their
    // slots.
    std::vector<std::size_t> slots(queue.size());
    std::iota(slots.begin(), slots.end(), 0);
    std::ranges::stable_sort(slots, {}, [&](std::size_t slot) { return queue[slot]; });
    std::uint32_t place = 0;
    for (const std::size_t slot : slots)
        if (queue[slot] != NotQueued) queue[slot] = ++place;
}

// Empty both for a list without bundles and for unreadable JSON; the latter is also logged, and
// the error goes no further.
std::optional<RewardResult> FirstBundle(const std::string& json) {
    try {
        const auto bundles = FromJson<decltype(Pushes::ItemsResult)::Payload>(json);
        if (!bundles.empty()) return bundles.front();
    } catch (const Error& error) {
        DebugLogger::LogException(Error(std::string("The rewards can't be read: ") + error.what()));
    }
    return std::nullopt;
}

// Callers take the waiter out of waiter_ before they call this, so its callback may start a new
// wait. Analytics are logged even when the waiter has no callback.
void EndWait(const std::optional<IRewardManager::RewardWaiter>& waiter, const std::optional<RewardResult>& reward) {
    if (!waiter) return;
    if (reward) LogRewardAnalytics(*reward, waiter->source);
    if (waiter->result) waiter->result(reward);
}

}  // namespace

// --- slots

Subscription LobbyRewards::ListenRewardChanges(std::function<void()> callback) {
    return cache_.onRewardsDataUpdated.Connect(std::move(callback));
}

const MetaRewardsData& LobbyRewards::GetRewards() {
    MetaRewardsData* data = cache_.RewardsData();
    if (!data) return noRewards;
    const std::vector<std::uint32_t>& queue = document_.rewardqueue;
    for (std::size_t slot = 0; slot < data->rewards.size(); slot++) {
        const std::uint32_t own = slot < queue.size() ? queue[slot] : NotQueued;
        // The number of smaller values is the zero-based position: a queue of 2, 1 gives slot 0
        // the order 1 and slot 1 the order 0. It is worked out on each call because the document
        // can change without the cached rewards being reloaded. Slots beyond the end of the queue
        // count as not queued.
        const auto earlier = std::ranges::count_if(queue, [own](std::uint32_t other) { return other < own; });
        data->rewards[slot].queueOrder = own == NotQueued ? -1 : static_cast<std::int32_t>(earlier);
    }
    return *data;
}

// Returns a copy, or a default reward when the slot is out of range or there is no data.
MetaReward LobbyRewards::GetReward(int slot) {
    const auto& rewards = GetRewards().rewards;
    return slot >= 0 && slot < std::ssize(rewards) ? rewards[static_cast<std::size_t>(slot)] : MetaReward();
}

bool LobbyRewards::AreSlotFull() {
    return std::ranges::none_of(GetRewards().ChestSlots(), &MetaReward::IsEmpty);
}

// --- unlocking

void LobbyRewards::UnlockMetaReward(int slot, Done callback) {
    // Stored before the native call because OnUnlocked reads it from the member. If the call is
    // refused, the failure is reported at once; otherwise the callback waits for the push.
    unlockMetaCallback_ = std::move(callback);
    if (!NATIVE(UnlockMetaReward)(static_cast<std::uint32_t>(slot))) OnUnlocked(false);
}

void LobbyRewards::OnUnlocked(bool succeeded) {
    if (const Done callback = unlockMetaCallback_) callback(succeeded);  // a copy: the callback may replace it
}

void LobbyRewards::EnqueueReward(int slot, Done result) {
    // The largest value below NotQueued sorts behind the numbered places, and NormalizeQueue then
    // turns it into the next free one: behind places 1 and 2 it becomes 3.
    SendQueue(slot, NotQueued - 1, std::move(result));  // at the end of the queue
}

void LobbyRewards::DequeueReward(int slot, Done result) {
    SendQueue(slot, NotQueued, std::move(result));
}

void LobbyRewards::SendQueue(int slot, std::uint32_t value, Done result) {
    const auto index = static_cast<std::size_t>(slot);
    // A negative slot turns into a huge index in the cast, so this one comparison rejects both
    // ends of the range.
    if (index >= noRewards.rewards.size()) return result ? result(false) : void();
    // Only a copy is edited and sent. The document is read-only here, so GetRewards shows the new
    // order once the document itself has changed.
    std::vector<std::uint32_t> queue = document_.rewardqueue;
    // The document's queue may be shorter than the number of slots; the gap is filled with slots
    // that aren't queued.
    if (queue.size() <= index) queue.resize(index + 1, NotQueued);
    queue[index] = value;
    NormalizeQueue(queue);
    sender_.Try(Requests::EditRewardQueue, queue, std::move(result));
}

// --- opening

void LobbyRewards::OpenMetaReward(int slot, Rewarded result) {
    AwaitOpening(NATIVE(ConsumeMetaReward)(static_cast<std::uint32_t>(slot)), std::move(result));
}

void LobbyRewards::UnlockAndOpenMetaReward(int slot, Rewarded result) {
    AwaitOpening(Send(Requests::PayRewardConsume, {slot}), std::move(result));
}

void LobbyRewards::OpenMailReward(Rewarded result, std::optional<bool> mint, int mail) {
    // The wait for the reward begins only after the mail has been deleted; if the deletion fails,
    // the result is empty.
    mails_.DeleteMail(
        mail, [this, result = std::move(result)](bool deleted) { AwaitOpening(deleted, result); }, mint);
}

void LobbyRewards::AwaitOpening(bool isUnderWay, Rewarded result) {
    if (isUnderWay)
        AwaitReward({"reward", std::move(result)});
    else if (result)
        result(std::nullopt);
}

void LobbyRewards::AwaitReward(RewardWaiter waiter) {
    // The new waiter is in place before the old one hears that it gets nothing, so only one is
    // ever stored.
    EndWait(std::exchange(waiter_, std::move(waiter)), std::nullopt);
}

void LobbyRewards::OnItemsResult(const std::string& json) {
    // The text is parsed even when nobody waits, so unreadable rewards are logged in that case
    // too.
    EndWait(std::exchange(waiter_, std::nullopt), FirstBundle(json));
}

void LobbyRewards::OnRewardFailed() {
    // A waiter that doesn't want to hear of failures stays stored and goes on waiting for
    // OnItemsResult.
    if (waiter_ && waiter_->hearsOfFailure) EndWait(std::exchange(waiter_, std::nullopt), std::nullopt);
}

}  // namespace Korrund
