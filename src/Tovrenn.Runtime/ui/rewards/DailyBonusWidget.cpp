/*
 * Shows the days of the daily bonus and reports clicks on them. SetDailyBonuses fills the timer,
 * the rows and the hint; the index that `onClick` delivers can then be given to
 * GetRewardScreenPosition.
 */
#include "Tovrenn.Runtime/ui/rewards/DailyBonusWidget.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/ViewElement.h"

namespace Korrund {

PART(DailyBonusDay);
PART(DailyBonusWidget);

void DailyBonusDay::SetDay(int number, const DailyBonusRewardData& data) {
    day->SetIdWithArgs("gui", "shop_dailybonus_day", {std::int64_t{number}});
    reward->SetReward({data.rewardType, data.staticId, data.assetId, data.quantity});
    reward->SetReadyToCollect(data.isToday);
    // Collected comes before today, so today's bonus no longer looks ready once it has been taken.
    state->SetState(data.collected ? "collected" : data.isToday ? "ready" : "locked");
    todayGo->SetActive(data.isToday);
    tomorrowGo->SetActive(data.isTomorrow);
    day->Object().SetActive(!data.isToday && !data.isTomorrow);
    collectedMark->SetActive(data.collected);
    GetButton().SetInteractable(!data.collected);
}

void DailyBonusWidget::SetDailyBonuses(const DailyBonusesData& bonuses) {
    if (timer) timer->SetEta(bonuses.nextBonusTime);
    int index = 0;
    days.Show(bonuses.dailyBonuses,
              [&](DailyBonusDay& row, const DailyBonusRewardData& day, Subscriptions& whileShown) {
                  // Captures the index by value before the next line raises it: the first row
                  // reports 0 but shows day 1.
                  whileShown += row.GetButton().onClick.Connect([this, index] { onClick(index); });
                  row.SetDay(++index, day);
              });
    // An empty list has no last day to read, so it is tested first and gets the normal hint.
    const bool isAtItsEnd = !bonuses.dailyBonuses.empty() && bonuses.dailyBonuses.back().isToday;
    if (hint) hint->SetId("gui", isAtItsEnd ? "shop_daily_bonus_hintmax" : "shop_daily_bonus_hint");
}

Vec2 DailyBonusWidget::GetRewardScreenPosition(int index) {
    return Utilities::GetScreenPosition(days.At(static_cast<std::size_t>(index)).reward->Object());
}

}  // namespace Korrund
