#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <string>
#include <string_view>

#include "base/Time.h"
#include "clientdll/Registered.h"

// No server runs while no phone does. So times are stored instead of awaited, and one catch-up does all that is due: at
// login, before each request, and when the next time has come. A feature takes part in one of three ways.

namespace Korrund {

class World;
struct Player;

constexpr Time Never{std::numeric_limits<std::int64_t>::max()};
constexpr std::int64_t HourSeconds = 3600, DaySeconds = 24 * HourSeconds;

// Days turn at 00:00 UTC and count from 1970.
std::int64_t DayOf(Time time);
Time StartOfDay(std::int64_t day);
// the latest day that the world has seen: a clock that is set back doesn't repeat a day
std::int64_t Today(World& world);

// --- Work for the whole world. It is done once, by the first phone that catches up, in the order of its times.
// Meanwhile World::Now() is the time at which the work was due, so a week that is caught up passes like a real one.

// If a piece of work throws, its changes are undone, the log names the fault, and the work isn't repeated. If the world
// can't be stored, because the disk is full for example, the whole catch-up is undone, and is repeated later.

// EVERY(DaySeconds, TurnSeasons) calls `void TurnSeasons(World&)` at each multiple of that many seconds since 1970,
// starting when the world first meets the function.
struct RecurringWork {
    const char* name;
    std::int64_t seconds;
    void (*run)(World& world);
};
#define EVERY(seconds, function) \
    static const ::Korrund::Registered<::Korrund::RecurringWork> every##function({#function, seconds, function});

// DUE_WORK(EndDuel) lets Schedule(world, "EndDuel", key, time) call `void EndDuel(World&, const std::string& key)` at
// that time.
struct DueWork {
    const char* name;
    void (*run)(World& world, const std::string& key);
};
#define DUE_WORK(function) static const ::Korrund::Registered<::Korrund::DueWork> due##function({#function, function});

// schedules the work, or moves it to another time
void Schedule(World& world, std::string_view work, const std::string& key, Time due);
void Unschedule(World& world, std::string_view work, const std::string& key);
Time ScheduledFor(World& world, std::string_view work, const std::string& key);  // Never when it isn't scheduled

// --- Work for one player, which waits until he acts or looks. CATCH_UP(RenewQuests) calls `Time
// RenewQuests(World&, Player&)`, which brings him from his stored times to now, however long that is, and returns when
// it must run next, or Never. It also runs after every change, and mostly finds nothing to do.
struct PlayerCatchUp {
    Time (*run)(World& world, Player& player);
};
#define CATCH_UP(function) static const ::Korrund::Registered<::Korrund::PlayerCatchUp> catchUp##function({function});

Time LivedUntil(World& world);  // the time up to which recurring work was done, to the hour; 1970 for a new world

// Changes the world by `work`, which calls CatchUpWorld. Guarding all recurring work makes that more than twice as
// slow. So it isn't guarded until some has failed: then everything is undone, and done again with guards.
[[nodiscard]] bool LiveOn(World& world, const std::function<void()>& work);
// For recurring work: a part of it that can fail alone, such as one player's day.
void LivePart(World& world, std::string_view name, const std::function<void()>& work);

// Call both inside a change of the world. They return when the next work is due. With `mustPause`, which is asked after
// each piece of work, that may be in the past: then call again.
Time CatchUpWorld(World& world, const std::function<bool()>& mustPause = {});
Time CatchUpPlayer(World& world, Player& player);
float CaughtUp(World& world);  // share of an absence that has been lived so far; 1 when nothing is left

}  // namespace Korrund
