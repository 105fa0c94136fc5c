/*
 * Keeps the player's series in the first record of his dailyreward. StartSeries fills it after a
 * purchase, ConsumeDailyReward hands out a chest and marks the record as consumed, and
 * AdvanceSeries removes the mark when the next day has come. A chest can be opened while some are
 * left and the mark isn't set.
 */
#include "clientdll/shop/Series.h"

#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/shop/Selling.h"

namespace Korrund {
namespace {

// Adds an empty record, because the shop's tile shows a series before one was bought.
void AddIdleSeries(PlayerDoc& document) {
    // Takes the first series among the entries of his league.
    for (const EntityId id : EntriesOfLeague(document.leagueid))
        if (const auto* series = StaticDataManager::GetEntityComponent<GDailyRewardFeature>(ShopEntry(id).item)) {
            DailyReward& idle = document.dailyreward.emplace_back();
            idle.id = series->reward, idle.league = document.leagueid;
            return;
        }
}

Time AdvanceSeries(World& world, Player& player) {
    PlayerDoc& document = player.document;
    if (document.dailyreward.empty() && !document.loginid.empty()) AddIdleSeries(document);
    // Without the mark there is nothing to wait for: the chest stays ready until he opens it, so a
    // missed day costs nothing.
    if (document.dailyreward.empty() || !document.dailyreward.front().consumed) return Never;
    const Time next = Time::FromSeconds(document.dailyreward.front().next.epoch_time);
    if (world.Now() < next) return next;
    document.dailyreward.front().consumed = false;
    return Never;
}
CATCH_UP(AdvanceSeries)

Reply<RPCBoolResult> ConsumeDailyReward(Call& call, const ConsumeDailyRewardBody& body) {
    // Has to come first, because it also makes sure that there is a record to read.
    if (!SeriesRuns(call.Me())) return Refused();
    DailyReward& series = call.Me().document.dailyreward.front();
    const auto* data = StaticDataManager::GetEntityComponent<GDailyReward>(series.id);
    if (!data || body.id != series.id || series.consumed) return Refused();
    series.consumed = true;
    series.left--, series.count++;
    // A chest opened late on day 100 is followed by one at the start of day 101, not 24 hours
    // later.
    series.next = {StartOfDay(Today(call.world) + 1).Seconds()};
    call.Announce(Deliver(call.world, call.Me(), data->item, 1));
    return Accepted();
}
REQUEST(ConsumeDailyReward)

}  // namespace

// An idle record or a finished series has nothing left, and so doesn't count as running.
bool SeriesRuns(const Player& player) {
    return !player.document.dailyreward.empty() && player.document.dailyreward.front().left > 0;
}

void StartSeries(World& world, Player& player, const GDailyRewardFeature& series) {
    PlayerDoc& document = player.document;
    // Reuses an existing record, so its consumed mark survives.
    document.dailyreward.resize(1);
    DailyReward& running = document.dailyreward.front();
    running.id = series.reward, running.league = document.leagueid;
    running.left = series.days, running.count = 0;
    // If today's chest was opened, the mark and the time stay, and a new series can't give a
    // second chest on the same day.
    if (!running.consumed) running.next = {StartOfDay(DayOf(world.Now())).Seconds()};
}

}  // namespace Korrund
