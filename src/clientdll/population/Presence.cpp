/*
 * Decides whether a player is online, from three sources: the daily hours of a simulated player,
 * the Sighting record that KeepOnline extends, and a forced value that overrides both.
 * ReportPresence feeds the sightings of phones, and PresenceOf combines everything for the other
 * functions.
 */
#include "clientdll/population/Presence.h"

#include <algorithm>

#include "clientdll/CatchUp.h"
#include "clientdll/Refusal.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/population/Population.h"

namespace Korrund {

// When a player was last online, in milliseconds since 1970, by his dbid.
struct Sighting {
    // The start of the present visit, the latest sighting, and the moment at which the visit
    // lapses.
    std::int64_t came = 0, seen = 0, until = 0;
    std::optional<bool> forced;
    FIELDS(Sighting, came, seen, until, forced)
};
RECORD(Sighting)

struct PresenceNumbers {
    static constexpr auto Section = "presence";
    double reportSeconds = 0, lingerSeconds = 0;
    double waitingReportSeconds = 0, waitingLingerSeconds = 0;
    FIELDS(PresenceNumbers, reportSeconds, lingerSeconds, waitingReportSeconds, waitingLingerSeconds)
};
RECORD(PresenceNumbers)

namespace {

Presence ByHabit(const Inhabitant& habits, Time now) {
    const double first = static_cast<double>(habits.firstHour * HourSeconds);
    // Shifting by the first hour assigns the time after midnight to the day on which his hours
    // began. With 22 o'clock and 5 hours, 01:00 becomes 03:00 of the day before, so he came at
    // 22:00 and leaves at 03:00.
    const Time came = StartOfDay(DayOf(now.AddSeconds(-first))).AddSeconds(first);
    const Time leaves = came.AddSeconds(static_cast<double>(habits.hours * HourSeconds));
    return now < leaves ? Presence{true, came} : Presence{false, leaves};
}

}  // namespace

Presence PresenceOf(World& world, const std::string& dbid) {
    const Time now = world.Now();
    const Inhabitant* habits = FindInhabitant(world, dbid);
    Presence presence = habits ? ByHabit(*habits, now) : Presence();
    const Sighting* sighting = world.All<Sighting>().Peek(dbid);
    if (!sighting) return presence;
    if (!presence.isOnline) {
        presence.isOnline = now.milliseconds < sighting->until;
        // Offline, this is the later of the end of his hours and his last sighting.
        presence.since = std::max(presence.since, {presence.isOnline ? sighting->came : sighting->seen});
    }
    // Changes only whether he is online; `since` stays as computed.
    presence.isOnline = sighting->forced.value_or(presence.isOnline);
    return presence;
}

void KeepOnline(World& world, const std::string& dbid, double seconds) {
    const Time now = world.Now();
    Sighting& sighting = world.All<Sighting>().Add(dbid);
    // A new visit begins when the last one has lapsed, or when the clock was set back before its
    // start. Otherwise `came` is kept.
    if (now.milliseconds >= sighting.until || now.milliseconds < sighting.came) sighting.came = now.milliseconds;
    sighting.seen = now.milliseconds;
    sighting.until = now.AddSeconds(seconds).milliseconds;
}

Time ReportPresence(World& world, const std::string& dbid, bool waits) {
    const auto& numbers = ServerNumbers<PresenceNumbers>();
    const double period = waits ? numbers.waitingReportSeconds : numbers.reportSeconds;
    const Time now = world.Now();
    if (const Sighting* last = world.All<Sighting>().Peek(dbid)) {
        const Time next = Time{last->seen}.AddSeconds(period);
        // An early report changes nothing and gets the same due time again. A sighting in the
        // future, after the clock was set back, doesn't hold up reports.
        if (last->seen <= now.milliseconds && now < next) return next;
    }
    KeepOnline(world, dbid, numbers.lingerSeconds);
    return now.AddSeconds(period);
}

bool IsAtHand(World& world, const std::string& dbid) {
    if (!PresenceOf(world, dbid).isOnline) return false;
    const Sighting* last = world.All<Sighting>().Peek(dbid);
    // A real player is measured from his last sighting, not by `until`, so forcing him online
    // isn't enough without a recent report.
    return FindInhabitant(world, dbid) ||
           (last && world.Now() < Time{last->seen}.AddSeconds(ServerNumbers<PresenceNumbers>().waitingLingerSeconds));
}

void RequireAtHand(World& world, const std::string& dbid) {
    Require(IsAtHand(world, dbid), "PlayerAway");
}

void ForcePresence(World& world, const std::string& dbid, std::optional<bool> isOnline) {
    // A record created here has `until` at 0, so it doesn't make him online by itself.
    world.All<Sighting>().Add(dbid).forced = isOnline;
}

}  // namespace Korrund
