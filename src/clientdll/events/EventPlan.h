#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// When events run. The plan is in the game's data; after its end it is repeated, moved by whole weeks. The front end
// gets the shift as `offset`.

namespace Korrund {

class World;

struct Occurrence {
    EntityId event = 0;
    std::string guid;  // the same in every repetition
    Time start, end;
};

struct PlanRound {
    int number = 0;
    float offset = 0;  // seconds by which the event is earlier than in the data
    Time next;         // start of the first event of the next repetition
};

PlanRound CurrentRound(World& world);
std::vector<Occurrence> RunningEvents(World& world);
std::optional<Occurrence> RunningEvent(World& world, const std::string& guid);
Time NextEventStart(World& world);

// For developers: moves the whole plan, so that the next occurrence of that event is running. Throws an Error when
// there is none.
void BringEventForward(World& world, EntityId event);

}  // namespace Korrund
