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

constexpr std::int64_t WeekSeconds = 7 * DaySeconds;
constexpr std::int64_t ShiftStep = 128;  // seconds; like whole weeks, multiples of it are exact in a float for decades

std::int64_t RoundedUp(std::int64_t value, std::int64_t step) {
    return (value + step - 1) / step * step;
}

struct PlanSpan {
    std::int64_t start = 0, length = 0;  // seconds
};

PlanSpan SpanOfPlan() {
    const auto plan = StaticDataManager::GetEventPlanner();
    if (plan.empty()) return {};
    const auto start = static_cast<std::int64_t>(std::ranges::min_element(plan, {}, &EventPlanning::start)->start);
    const auto end = static_cast<std::int64_t>(std::ranges::max_element(plan, {}, &EventPlanning::end)->end);
    return {start / 1000, RoundedUp((end - start) / 1000, WeekSeconds)};
}

}  // namespace

PlanRound CurrentRound(World& world) {
    const PlanSpan plan = SpanOfPlan();
    if (plan.length == 0) return {.next = Never};
    const EventPlanShift* shifted = world.All<EventPlanShift>().Peek("all");
    const std::int64_t shift = shifted ? shifted->seconds : 0, first = plan.start - shift;
    const std::int64_t number = std::max<std::int64_t>(0, (world.Now().milliseconds / 1000 - first) / plan.length);
    return {static_cast<int>(number), static_cast<float>(shift - number * plan.length),
            Time{(first + (number + 1) * plan.length) * 1000}};
}

std::vector<Occurrence> RunningEvents(World& world) {
    const float offset = CurrentRound(world).offset;
    const Time now = world.Now();
    std::vector<Occurrence> running;
    for (const EventPlanning& row : StaticDataManager::GetEventPlanner()) {
        const Time start = PlannedTime(row.start, offset), end = PlannedTime(row.end, offset);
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
    const PlanRound round = CurrentRound(world);
    const Time now = world.Now();
    Time next = round.next;
    for (const EventPlanning& row : StaticDataManager::GetEventPlanner())
        if (const Time start = PlannedTime(row.start, round.offset); start > now) next = std::min(next, start);
    return next;
}

void BringEventForward(World& world, EntityId event) {
    const float offset = CurrentRound(world).offset;
    const Time now = world.Now();
    for (const std::int64_t later : {std::int64_t(0), SpanOfPlan().length * 1000})
        for (const EventPlanning& row : StaticDataManager::GetEventPlanner()) {
            if (row.event != event || PlannedTime(row.end + later, offset) <= now) continue;
            const std::int64_t wait = std::max<std::int64_t>(0, PlannedTime(row.start + later, offset) - now);
            world.All<EventPlanShift>().Add("all").seconds += RoundedUp(wait, ShiftStep * 1000) / 1000;
            return;
        }
    throw Error("the event isn't in the schedule");
}

}  // namespace Korrund
