/*
 * Turns a daily chest series into the tile's countdown, chest picture, quantity and state name.
 * New data is stored, its time goes to the countdown, and the tile is redrawn. When that time is
 * reached, the same redraw runs on the stored data, so the tile can go from "opening" to "open"
 * without new data.
 */
#include "Tovrenn.Runtime/shop/series/DailyRewardWidget.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/shop/series/DailyRewardOffer.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"

namespace Korrund {

ELEMENT(DailyRewardWidget);

DailyRewardData DailyRewardData::Of(const DailyReward& series) {
    return {series.left, Time::FromSeconds(series.next.epoch_time), series.consumed,
            GetRewardAssetId(ChestOfSeries(series.id, series.league))};
}

std::string_view DailyRewardData::StateAt(Time now) const {
    // An empty series wins over the clock: with 0 left the tile shows "subscribe" even if
    // nextChestTime has passed. With 3 left, not consumed and nextChestTime equal to now, it shows
    // "open".
    if (amountLeft < 1) return "subscribe";
    return !consumed && nextChestTime <= now ? "open" : "opening";
}

void DailyRewardWidget::SetDailyReward(DailyRewardData data) {
    reward_ = std::move(data);
    nextChestTime->onTimeReached = [this] { Refresh(); };
    nextChestTime->SetEta(reward_.nextChestTime);
    Refresh();
}

void DailyRewardWidget::Refresh() {
    const std::string_view state = reward_.StateAt(PluginManager::ServerTime());
    // The callback captures only the flag, not the widget, and skips a null chest.
    chestAssetLoader->LoadAsset(reward_.chestAssetId, [isReady = state == "open"](ChestWidget* chest) {
        if (chest) isReady ? chest->Highlight() : chest->Idle();
    });
    amountLeft->SetText(reward_.amountLeft >= 1 ? UIConfiguration::FormatQuantity(reward_.amountLeft) : "");
    stateSelector->SetState(std::string(state));
}

}  // namespace Korrund
