#pragma once

#include <cstdint>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// Interprets a player's record of an event. Servers and screens both use it.

namespace Korrund {

struct EventData;
struct GEventPremiumFeature;
struct GEventRewardRoad;

Time PlannedTime(std::uint64_t milliseconds, float offset);  // a start or end of the plan, moved by the offset

const GEventRewardRoad* RoadOfEvent(EntityId eventId);  // null for an event without a road
bool IsEventForTwo(EntityId eventId);
int MaxFreeTickets(EntityId eventId, bool hasBattlePass);

bool HasEventPass(const EventData& record);
bool IsForBattlePassOwners(const GEventPremiumFeature& pass);  // true for the cheaper one of an event's two passes

int RewardColumn(const EventData& record);  // column of the reward road's rows, 0 to 2
int StepsReached(const EventData& record);
// bonus chests that were earned beyond the last step and not collected, with or without the pass
int BonusChestsWaiting(const EventData& record);

}  // namespace Korrund
