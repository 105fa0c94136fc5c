// The daily bonus: a series of rewards, of which the player collects one a day. A missed day isn't lost; the last
// reward is repeated.

#include <algorithm>

#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/population/Population.h"

namespace Korrund {
namespace {

std::span<const AmountTable> DaysOfBonus() {
    const auto* track =
        StaticDataManager::GetEntityComponent<GDailyBonus>(StaticDataManager::GetInitialTransaction()->dailyBonus);
    return track ? std::span(track->items) : std::span<const AmountTable>();
}

Time OpenBonusDay(World& world, Player& player) {
    const bool isTrained = std::ranges::count(player.achievements, "FtueComplete") > 0;
    if (!isTrained || FindInhabitant(world, player.document.dbid)) return Never;
    DailyBonusData& bonus = player.document.dailybonus.value();
    if (const auto next = Time::FromSeconds(bonus.next.epoch_time); next > world.Now()) return next;

    const Time tomorrow = StartOfDay(Today(world) + 1);
    const Time created{static_cast<std::int64_t>(player.document.created)};
    // The first bonus comes on the player's second day.
    if (bonus.dayidx == 0 && DayOf(created) == Today(world)) {
        bonus.consumed = true;  // there is nothing to collect today
        bonus.next = {tomorrow.Seconds()};
        return tomorrow;
    }

    if (!bonus.CanBeCollected()) bonus.dayidx = std::min(bonus.dayidx + 1, static_cast<int>(DaysOfBonus().size()));
    bonus.consumed = false;
    bonus.league = player.document.leagueid;
    bonus.next = {tomorrow.Seconds()};
    return tomorrow;
}
CATCH_UP(OpenBonusDay)

Reply<RPCBoolResult> ConsumeDailyBonus(Call& call) {
    DailyBonusData& bonus = call.Me().document.dailybonus.value();
    const std::span<const AmountTable> days = DaysOfBonus();
    if (!bonus.CanBeCollected() || days.empty()) return Refused();
    bonus.consumed = true;
    const AmountTable& day = days[std::min(static_cast<std::size_t>(bonus.dayidx), days.size()) - 1];
    call.Announce(Give(call.world, call.Me(), day.Item, day.amount));
    return Accepted();
}
REQUEST(ConsumeDailyBonus)

}  // namespace
}  // namespace Korrund
