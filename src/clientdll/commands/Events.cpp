/*
 * Brings an event forward so that it runs now, or adds points for the player in a running event;
 * the first word decides which.
 */
#include <algorithm>

#include "clientdll/CatchUp.h"
#include "clientdll/Command.h"
#include "clientdll/Request.h"
#include "clientdll/events/EventPlan.h"
#include "clientdll/events/EventRecords.h"

namespace Korrund {
namespace {

void ArrangeEvent(Connection& connection, std::string_view arguments) {
    const Call call(connection);
    const std::string word = TakeWord(arguments);
    if (word != "points") return BringEventForward(call.world, ItemCalled(word));
    // Clamped while still 64 bits wide, so the cast is exact: 2000000 becomes 1000000, and -5
    // becomes 0.
    const auto points = static_cast<int>(std::clamp<std::int64_t>(WholeNumberFrom(TakeWord(arguments)), 0, 1'000'000));
    CatchUpPlayer(call.world, call.Me());
    // Only the first running event in which he has a record gets the points.
    for (const Occurrence& occurrence : RunningEvents(call.world))
        if (RecordOf(call.Me(), occurrence.guid)) return AddEventPoints(call.world, call.Me(), occurrence.guid, points);
    throw Error("the player takes part in no running event");
}
COMMAND("event", "NAME: it runs now: FrogRain, TwoBoats, …; points N: he earns so many in it", ArrangeEvent)

}  // namespace
}  // namespace Korrund
