#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <string>
#include <string_view>

#include "base/Time.h"
#include "clientdll/Registered.h"

// No server runs while no phone does. So nothing here waits: times are stored, and one catch-up does what they ask for,
// at login, before each request and when something falls due. A feature has its share of it in one of three ways.

namespace Korrund {

class World;
struct Player;

constexpr Corvane::Time Never{std::numeric_limits<std::int64_t>::max()};
constexpr std::int64_t HourSeconds = 3600, DaySeconds = 24 * HourSeconds;

// Days turn at 00:00 UTC and count from 1970.
std::int64_t DayOf(Corvane::Time time);
Corvane::Time StartOfDay(std::int64_t day);
std::int64_t Today(World& world);  // the latest day that the world has seen: a clock that is set back finds no new one

// --- The world's work is done once, by whichever phone comes first, in the order of its times. While it is done,
// World::Now() is the time at which it fell due: a week caught up at once is a week lived.

// EVERY(DaySeconds, TurnSeasons) calls `void TurnSeasons(World&)` for each multiple of so many seconds since 1970, from
// the moment at which the world first meets the function.
struct RecurringWork {
    const char* name;
    std::int64_t seconds;
    void (*run)(World& world);
};
#define EVERY(seconds, function) \
    static const ::Korrund::Registered<::Korrund::RecurringWork> every##function({#function, seconds, function});

// DUE_WORK(EndDuel) lets Schedule(world, "EndDuel", key, time) call `void EndDuel(World&, const std::string& key)`.
// When that throws, nothing of it stays and it is not tried again.
struct DueWork {
    const char* name;
    void (*run)(World& world, const std::string& key);
};
#define DUE_WORK(function) static const ::Korrund::Registered<::Korrund::DueWork> due##function({#function, function});

void Schedule(World& world, std::string_view work, const std::string& key, Corvane::Time due);  // or moves it
void Unschedule(World& world, std::string_view work, const std::string& key);

// --- What concerns one player waits until he acts or looks. CATCH_UP(RenewQuests) calls
// `Corvane::Time RenewQuests(World&, Player&)`, which brings him from his stored times to now, however far that is, and
// answers when it has to run next, or Never. It also runs after every change, and then mostly finds nothing to do.
struct PlayerCatchUp {
    Corvane::Time (*run)(World& world, Player& player);
};
#define CATCH_UP(function) static const ::Korrund::Registered<::Korrund::PlayerCatchUp> catchUp##function({function});

Corvane::Time LivedUntil(World& world);  // to the hour; 1970 for a new world

// Both inside a change of the world, and both answer when something falls due next.
Corvane::Time CatchUpWorld(World& world, const std::function<void(const std::string& text)>& reportFault);
Corvane::Time CatchUpPlayer(World& world, Player& player);

}  // namespace Korrund
