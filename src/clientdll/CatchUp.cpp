#include "clientdll/CatchUp.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "clientdll/Seasons.h"
#include "clientdll/World.h"

namespace Korrund {

// The next time of a RecurringWork, by its name.
struct NextTurn {
    std::int64_t due = 0;  // milliseconds since 1970
    FIELDS(NextTurn, due)
};
RECORD(NextTurn)

struct Appointment {
    std::string work, key;
    std::int64_t due = 0;
    FIELDS(Appointment, work, key, due)

    std::int64_t Rank() const { return due; }
};
RECORD(Appointment)

// Exists while a long absence is caught up with piece by piece.
struct Absence {
    std::int64_t start = 0;  // milliseconds since 1970
    FIELDS(Absence, start)
};
RECORD(Absence)

namespace {

std::string AppointmentKey(std::string_view work, const std::string& key) {
    return std::string(work) + " " + key;
}

const DueWork& FindDueWork(std::string_view name) {
    for (const DueWork& work : Registered<DueWork>::All())
        if (work.name == name) return work;
    throw Error("there is no due work called " + std::string(name));
}

std::optional<Appointment> FirstAppointment(World& world) {
    Table<Appointment>& appointments = world.All<Appointment>();
    const auto first = appointments.KeysFrom(std::numeric_limits<std::int64_t>::min(), 1);
    return first.empty() ? std::nullopt : std::optional(*appointments.Peek(first[0]));
}

Time NextTurnOf(World& world, const RecurringWork& work) {
    if (const NextTurn* turn = world.All<NextTurn>().Peek(work.name)) return {turn->due};
    const std::int64_t period = work.seconds * 1000;
    return {world.All<NextTurn>().Add(work.name).due = (world.Now().milliseconds / period + 1) * period};
}

// The work that is due first. Of two at the same time, the rarer comes last: a day ends after its last hour.
const RecurringWork& FirstRecurring(World& world) {
    return *std::ranges::min_element(Registered<RecurringWork>::All(), {}, [&](const RecurringWork& work) {
        return std::tuple(NextTurnOf(world, work), work.seconds, std::string_view(work.name));
    });
}

struct Pause {
    Time start, end;
};

// The time that is skipped after a long absence, because simulating it would take a second for every two months. The
// world simulates the season in which the absence began, and the present one, each with a further week for tournaments
// and the ladder.
Pause PauseBetween(World& world, Time start, Time now) {
    constexpr std::int64_t week = 7 * DaySeconds * 1000;
    const Season left = SeasonOfDay(world, DayOf(start)), present = SeasonOfDay(world, DayOf(now));
    // For days before the first season, SeasonOfDay() returns the first one.
    const Time end = std::min(left.end, start.AddMilliseconds(left.end - left.start));
    return {end.AddMilliseconds(week), std::min(present.start, now).AddMilliseconds(-week)};
}

// Does nothing itself. It exists because Today() reads the time that is stored for it.
void NewDay(World&) {}
EVERY(DaySeconds, NewDay)

}  // namespace

std::int64_t DayOf(Time time) {
    return time.milliseconds / (DaySeconds * 1000);
}

Time StartOfDay(std::int64_t day) {
    return {day * DaySeconds * 1000};
}

std::int64_t Today(World& world) {
    const NextTurn* tomorrow = world.All<NextTurn>().Peek("NewDay");
    return std::max(DayOf(world.Now()), tomorrow ? DayOf({tomorrow->due}) - 1 : 0);
}

void Schedule(World& world, std::string_view work, const std::string& key, Time due) {
    world.All<Appointment>().Add(AppointmentKey(work, key)) = {FindDueWork(work).name, key, due.milliseconds};
}

void Unschedule(World& world, std::string_view work, const std::string& key) {
    world.All<Appointment>().Remove(AppointmentKey(work, key));
}

Time ScheduledFor(World& world, std::string_view work, const std::string& key) {
    const Appointment* appointment = world.All<Appointment>().Peek(AppointmentKey(work, key));
    return appointment ? Time{appointment->due} : Never;
}

Time LivedUntil(World& world) {
    Time latest;
    for (const RecurringWork& work : Registered<RecurringWork>::All())
        if (const NextTurn* turn = world.All<NextTurn>().Peek(work.name))
            latest = std::max(latest, {turn->due - work.seconds * 1000});
    return latest;
}

bool LiveOn(World& world, const std::function<void()>& work) {
    try {
        return world.Change(work);
    } catch (const std::exception&) {
        if (std::exchange(world.isCareful, true)) throw;
        return world.Change(work);
    }
}

void LivePart(World& world, std::string_view name, const std::function<void()>& work) {
    world.isCareful ? world.Survive(name, work) : work();
}

Time CatchUpWorld(World& world, const std::function<bool()>& mustPause) {
    const Time now = world.Now();
    const Absence* known = world.All<Absence>().Peek("");
    const bool goesOn = known != nullptr;
    const Time start = goesOn ? Time{known->start} : LivedUntil(world);
    const Pause pause = PauseBetween(world, start, now);
    for (bool hasWorked = false;; hasWorked = true) {
        const RecurringWork& recurring = FirstRecurring(world);
        const Time turn = NextTurnOf(world, recurring);
        const std::optional<Appointment> first = FirstAppointment(world);
        const Time due = first ? std::min(turn, {first->due}) : turn;
        if (due > now) {
            if (goesOn) world.All<Absence>().Remove("");
            return due;
        }
        if (hasWorked && mustPause && mustPause()) {
            world.All<Absence>().Add("").start = start.milliseconds;
            return due;
        }
        const bool isPaused = pause.start < due && due < pause.end;
        if (due == turn) {
            std::int64_t& next = world.All<NextTurn>().Add(recurring.name).due;
            const std::int64_t period = recurring.seconds * 1000;
            next += isPaused ? (pause.end - due + period - 1) / period * period : period;
            if (!isPaused) world.At(due, [&] { LivePart(world, recurring.name, [&] { recurring.run(world); }); });
            continue;
        }
        Unschedule(world, first->work, first->key);
        world.At(isPaused ? pause.end : due,
                 [&] { world.Survive(first->work, [&] { FindDueWork(first->work).run(world, first->key); }); });
    }
}

float CaughtUp(World& world) {
    const Absence* absence = world.All<Absence>().Peek("");
    if (!absence) return 1;
    const Time now = world.Now();
    const Pause pause = PauseBetween(world, {absence->start}, now);
    const auto toLive = [&](Time from) {  // milliseconds until now, without the pause
        const std::int64_t left = std::max<std::int64_t>(pause.end - std::max(from, pause.start), 0);
        return static_cast<float>(now - from - left);
    };
    return 1 - std::clamp(toLive(LivedUntil(world)) / std::max(toLive({absence->start}), 1.0f), 0.0f, 1.0f);
}

Time CatchUpPlayer(World& world, Player& player) {
    Time next = Never;
    for (const PlayerCatchUp& share : Registered<PlayerCatchUp>::All()) next = std::min(next, share.run(world, player));
    return next;
}

}  // namespace Korrund
