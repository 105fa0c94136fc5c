#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// When events run. The plan is in the game's data.

namespace Korrund {

class World;

struct Occurrence {
    EntityId event = 0;
    std::string guid;
    Time start, end;
};

float PlanOffset(World& world);  // seconds by which commands have moved the plan; events are earlier than in the data
std::vector<Occurrence> RunningEvents(World& world);
std::optional<Occurrence> RunningEvent(World& world, const std::string& guid);
Time NextEventStart(World& world);

// For developers: moves the whole plan, so that the next occurrence of that event is running. Throws an Error when
// there is none.
void BringEventForward(World& world, EntityId event);

}  // namespace Korrund
