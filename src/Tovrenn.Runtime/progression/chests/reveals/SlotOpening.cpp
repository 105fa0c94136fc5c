// Requests the opening of a slot's chest, and reports it to analytics.

#include <algorithm>
#include <cmath>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Interop/TrackedRequest.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"

namespace Korrund {
namespace {

// Gathers the values that both failure events have in common.
Params FailedOpening(const MetaReward& chest) {
    const Time now = PluginManager::ServerTime();
    const std::int64_t offset = PluginManager::Stats().utcOffset;
    // The offset is in milliseconds like the server time, since it is subtracted before the
    // division turns the result into seconds.
    return {{AnalyticsManager::ParameterItemId, std::to_string(chest.staticId)},
            {"creation_date", chest.creationDate},
            {"consume_cooldown", double{chest.consumeCooldown}},
            {"local_utc_time", (now.milliseconds - offset) / 1000},
            {"utc_offset", offset}};
}

void ReportSpeedUp(const MetaReward& chest, double secondsLeft, bool succeeded) {
    if (!succeeded) return AnalyticsManager::LogEvent("chest_speedup_failed", FailedOpening(chest));
    // The price falls with the time left: 900 of 3600 seconds at 20 gems give 0.25 * 20 = 5, and
    // 901 seconds are rounded up to 6. Time below zero counts as zero, and a chest without a
    // cooldown has its full price, which also avoids a division by zero.
    const double part = chest.consumeCooldown > 0 ? std::max(0.0, secondsLeft / chest.consumeCooldown) : 1;
    AnalyticsManager::LogEvent("chest_speedup", {{"timeleft", secondsLeft},
                                                 {AnalyticsManager::ParameterItemId, std::to_string(chest.staticId)},
                                                 {AnalyticsManager::ParameterVirtualCurrencyName, "Gems"},
                                                 {AnalyticsManager::ParameterPrice,
                                                  static_cast<std::int64_t>(std::ceil(part * chest.consumeGems))}});
}

void OpenSlot(IRewardManager& rewards, int slot, const IRewardManager::Rewarded& granted) {
    // A copy, because the slot may have changed by the time the answer comes.
    const MetaReward chest = rewards.GetReward(slot);
    const bool pays = chest.isLocked || chest.IsUnlocking();
    // For a locked chest the whole cooldown counts as left.
    const double secondsLeft = chest.isLocked ? chest.consumeCooldown : chest.SecondsLeft();
    const std::shared_ptr<TrackedRequest> tracked =
        TrackedRequest::TrackRequest(pays ? "UnlockAndOpenMetaReward" : "OpenMetaReward");
    // Captures copies, `granted` included, because the answer can come after this function has
    // returned.
    const auto answered = [=](const std::optional<RewardResult>& result) {
        tracked->Completed();
        if (pays) ReportSpeedUp(chest, secondsLeft, result.has_value());
        // Only a result with a chest is a full success. A failed paid opening logs two events,
        // chest_speedup_failed above and chest_open_failed below.
        if (result && !result->chests.empty()) return granted(result);
        AnalyticsManager::LogEvent("chest_open_failed",
                                   FailedOpening(chest).Set("no_chest_result", result ? "True" : "False"));
        // Items that came without a chest are still granted, although the failure was logged;
        // otherwise the caller gets nullopt. On every path `granted` is called once, so the caller
        // isn't left waiting.
        granted(result && !result->items.empty() ? result : std::nullopt);
    };
    pays ? rewards.UnlockAndOpenMetaReward(slot, answered) : rewards.OpenMetaReward(slot, answered);
}

}  // namespace

void ShowSlotOpening(PopupSlot& slot, const ScreenContext& context, int chestSlot, std::function<void()> closed) {
    IRewardManager& rewards = *context.Session().rewardManager();
    // The callback keeps a reference to the reward manager, which must therefore live until the
    // opening is requested.
    ShowChestGrant(
        slot, context, rewards.GetReward(chestSlot).assetId,
        [&rewards, chestSlot](const auto& granted) { OpenSlot(rewards, chestSlot, granted); }, std::move(closed));
}

}  // namespace Korrund
