#pragma once

#include <cstdint>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// What a player's record of an event means: the same for the servers and for the screens.

namespace Korrund {

struct EventData;
struct GEventPremiumFeature;
struct GEventRewardRoad;

Corvane::Time PlannedTime(std::uint64_t milliseconds, float offset);  // a start or end in the plan, as it is now

const GEventRewardRoad* RoadOfEvent(EntityId eventId);  // null when it has none
bool IsEventForTwo(EntityId eventId);
int MaxFreeTickets(EntityId eventId, bool hasBattlePass);

bool HasEventPass(const EventData& record);
bool IsForBattlePassOwners(const GEventPremiumFeature& pass);  // the cheaper of the two

int RewardColumn(const EventData& record);  // of the road's rows: 0 to 2
int StepsReached(const EventData& record);
int BonusChestsWaiting(const EventData& record);  // earned beyond the last step and not collected, pass or no pass

}  // namespace Korrund
