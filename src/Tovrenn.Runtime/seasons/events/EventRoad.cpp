/*
 * Turns an event's static reward table and the player's record into the steps, gauge limits and
 * bonus chest that the events page shows. EventRoad::Of walks the table once, lets GiftAt judge
 * the free and the paid gift of every row, and notes the last row reached. AddBonusChest has to
 * run last, because past the end of the table it replaces the gauge limits.
 */
#include "Tovrenn.Runtime/seasons/events/EventRoad.h"

#include <algorithm>
#include <climits>

#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// The rewards of each lane must be collected in order.
TrackReward GiftAt(const EventReward& row, int index, const EventData& record, bool paid, EntityId leagueId) {
    TrackReward gift = TrackReward::Of(row, RewardColumn(record), paid, leagueId, nullptr);
    // The record's counter is the index of the next gift in its lane. With free = 2, gifts 0 and 1
    // are collected, gift 2 is collectable once its points are reached, and gift 3 waits even if
    // the points suffice.
    const int next = paid ? record.paid : record.free;
    gift.collected = index < next;
    gift.collectable = index == next && record.points >= row.points;
    return gift;
}

void AddBonusChest(EventRoad& road, const GEventRewardRoad& rules, const EventData& record) {
    using enum BattlepassReward::EState;
    if (rules.chests.empty() || !StaticDataManager::GetEntityComponent<GItem>(rules.chests.front().chest)) return;
    const int last = rules.rewards.back().points;
    BonusChestData& chest = road.bonusChest.emplace();
    chest.active = record.points >= last;
    chest.chestId = rules.chests.front().chest;
    chest.chestPoints = rules.chests.front().points;
    chest.chestAvailableCount = BonusChestsWaiting(record);
    chest.rewardState = !HasEventPass(record) ? locked : chest.chestAvailableCount > 0 ? collectable : normal;
    if (!chest.active) return;
    // With a last step at 100 points, chests of 50 points and record.chest = 2, the gauge runs
    // from 200 to 250.
    road.currentLevelPoints = last + record.chest * chest.chestPoints;
    road.nextLevelPoints = road.currentLevelPoints + chest.chestPoints;
}

}  // namespace

EventRoad EventRoad::Of(EntityId eventId, const EventData& record, EntityId leagueId) {
    EventRoad road;
    road.nextLevelPoints = INT_MAX;
    const GEventRewardRoad* rules = RoadOfEvent(eventId);
    if (!rules || rules->rewards.empty()) return road;

    const int last = static_cast<int>(rules->rewards.size()) - 1;
    for (int index = 0; index <= last; index++) {
        const EventReward& row = rules->rewards[index];
        road.steps.push_back({.requieredToken = row.points,
                              .completed = record.points >= row.points,
                              .premiumUnlocked = HasEventPass(record),
                              .free = GiftAt(row, index, record, false, leagueId),
                              .paid = GiftAt(row, index, record, true, leagueId),
                              .isSpecialReward = index == 0 || index == last});
        // Relies on rows with ascending points. With rows at 10, 30 and 60 and a record of 35
        // points, the level ends at 1 and the gauge runs from 30 to 60.
        if (road.steps.back().completed) road.currentLevel = index, road.currentLevelPoints = row.points;
    }
    road.nextLevel = std::min(road.currentLevel + 1, last);
    if (road.currentLevel < last) road.nextLevelPoints = rules->rewards[road.nextLevel].points;
    AddBonusChest(road, *rules, record);
    return road;
}

}  // namespace Korrund
