/*
 * Works out which events run now and when the next one starts, by comparing the rows of the event
 * planner with the world's clock. The times of each row go through PlannedTime with one offset,
 * kept in the world as a single record, so a shift moves all events together. BringEventForward
 * raises that offset, and the other functions read it.
 */
#include "clientdll/events/EventPlan.h"

#include <algorithm>

#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "clientdll/CatchUp.h"
#include "clientdll/World.h"

namespace Korrund {

struct EventPlanShift {
    std::int64_t seconds = 0;  // seconds by which commands have moved the plan
    FIELDS(EventPlanShift, seconds)
};
RECORD(EventPlanShift)

namespace {

// A float has 24 bits of precision, so multiples of 128 stay exact up to 2^31 seconds, about 68
// years.
constexpr std::int64_t ShiftStep = 128;  // seconds; multiples of it are exact in a float for decades

}  // namespace

float PlanOffset(World& world) {
    const EventPlanShift* shift = world.All<EventPlanShift>().Peek("all");
    return shift ? static_cast<float>(shift->seconds) : 0;
}

std::vector<Occurrence> RunningEvents(World& world) {
    const float offset = PlanOffset(world);
    const Time now = world.Now();
    std::vector<Occurrence> running;
    for (const EventPlanning& row : StaticDataManager::GetEventPlanner()) {
        const Time start = PlannedTime(row.start, offset), end = PlannedTime(row.end, offset);
        // The end is excluded, so an occurrence that begins just when another ends doesn't overlap
        // it.
        if (start <= now && now < end) running.push_back({row.event, row.guid, start, end});
    }
    return running;
}

std::optional<Occurrence> RunningEvent(World& world, const std::string& guid) {
    for (const Occurrence& occurrence : RunningEvents(world))
        if (occurrence.guid == guid) return occurrence;
    return {};
}

Time NextEventStart(World& world) {
    const float offset = PlanOffset(world);
    const Time now = world.Now();
    Time next = Never;
    for (const EventPlanning& row : StaticDataManager::GetEventPlanner())
        if (const Time start = PlannedTime(row.start, offset); start > now) next = std::min(next, start);
    return next;
}

void BringEventForward(World& world, EntityId event) {
    const float offset = PlanOffset(world);
    const Time now = world.Now();
    for (const EventPlanning& row : StaticDataManager::GetEventPlanner()) {
        if (row.event != event || PlannedTime(row.end, offset) <= now) continue;
        // The wait is in milliseconds, and the shift is rounded up past it: 300 seconds give 300 /
        // 128 + 1 = 3 steps, or 384 seconds. Without the added step the start could still lie
        // ahead. When the wait is zero or less, the event runs already and the plan stays.
        if (const std::int64_t wait = PlannedTime(row.start, offset) - now; wait > 0)
            world.All<EventPlanShift>().Add("all").seconds += (wait / 1000 / ShiftStep + 1) * ShiftStep;
        return;
    }
    throw Error("the event isn't in the schedule");
}

}  // namespace Korrund
