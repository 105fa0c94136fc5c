#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// When events run. The plan is in the game's data; when it has run out it begins again, whole weeks later, as its next
// round. Front ends are told how far it is moved, as `offset`.

namespace Korrund {

class World;

struct Occurrence {
    EntityId event = 0;
    std::string guid;  // the same in every round
    Corvane::Time start, end;
};

struct PlanRound {
    int number = 0;
    float offset = 0;    // seconds by which everything is earlier than planned
    Corvane::Time next;  // when the first event of the next round starts
};

PlanRound CurrentRound(World& world);
std::vector<Occurrence> RunningEvents(World& world);
std::optional<Occurrence> RunningEvent(World& world, const std::string& guid);
Corvane::Time NextEventStart(World& world);

// For developers: moves the whole plan, so that the next occurrence of that event runs. An Error when it has none.
void BringEventForward(World& world, EntityId event);

}  // namespace Korrund
