/*
 * Derives what a player has reached in an event from his record and the static data, and changes
 * neither. RoadOfEvent leads from the event to its reward road, and StepsReached and
 * BonusChestsWaiting return 0 when it finds none.
 */
#include "Tovrenn.Contract/EventProgress.h"

#include <algorithm>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

using Data = StaticDataManager;

// The cast comes before the subtraction so that a large offset gives a negative time instead of
// wrapping round. An offset of 60 makes 10000000 into 9940000.
Time PlannedTime(std::uint64_t milliseconds, float offset) {
    return {static_cast<std::int64_t>(milliseconds) - Time::FromSeconds(offset).milliseconds};
}

const GEventRewardRoad* RoadOfEvent(EntityId eventId) {
    const auto* event = Data::GetEntityComponent<GEventTournament>(eventId);
    return event ? Data::GetEntityComponent<GEventRewardRoad>(event->rewards) : nullptr;
}

bool IsEventForTwo(EntityId eventId) {
    return Data::GetEntityComponent<GEventTournament2vs2>(eventId) != nullptr;
}

int MaxFreeTickets(EntityId eventId, bool hasBattlePass) {
    const auto* event = Data::GetEntityComponent<GEventTournament>(eventId);
    return !event ? 0 : hasBattlePass ? event->maxFreeTicketsBP : event->maxFreeTickets;
}

bool HasEventPass(const EventData& record) {
    return record.bought.epoch_time > 0;
}

bool IsForBattlePassOwners(const GEventPremiumFeature& pass) {
    return pass.premiumWarPass == "Yes";
}

int RewardColumn(const EventData& record) {
    return record.tier == 0 || record.tier == 1 ? record.tier : 2;
}

int StepsReached(const EventData& record) {
    const GEventRewardRoad* road = RoadOfEvent(record.id);
    const auto isReached = [&](const EventReward& step) { return step.points <= record.points; };
    return road ? static_cast<int>(std::ranges::count_if(road->rewards, isReached)) : 0;
}

int BonusChestsWaiting(const EventData& record) {
    const GEventRewardRoad* road = RoadOfEvent(record.id);
    // Also keeps the division below from dividing by zero.
    if (!road || road->rewards.empty() || road->chests.empty() || road->chests.front().points <= 0) return 0;
    const int beyond = record.points - road->rewards.back().points;
    // With the last step at 1000 points, a chest every 200, 1450 points and one chest collected:
    // 450 / 200 is 2, less 1 leaves 1. Before the last step the result is 0.
    return std::max(0, beyond / road->chests.front().points - record.chest);
}

}  // namespace Korrund
