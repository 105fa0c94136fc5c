#include "clientdll/Seasons.h"

#include <algorithm>

#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/ServerState.h"
#include "clientdll/World.h"

namespace Korrund {

struct SeasonNumbers {
    static constexpr auto Section = "seasons";
    std::int64_t firstDay = 0;  // since 1970
    std::int64_t days = 1;
    FIELDS(SeasonNumbers, firstDay, days)
};
RECORD(SeasonNumbers)

Season SeasonOfDay(World& world, std::int64_t day) {
    const SeasonNumbers& numbers = ServerNumbers<SeasonNumbers>();
    const std::int64_t firstDay = numbers.firstDay + world.Server().seasonShift;
    const std::int64_t number = std::max<std::int64_t>(day - firstDay, 0) / numbers.days + 1;
    const std::int64_t endDay = firstDay + number * numbers.days;
    return {static_cast<std::int32_t>(number), StartOfDay(endDay - numbers.days), StartOfDay(endDay)};
}

Season CurrentSeason(World& world) {
    return SeasonOfDay(world, Today(world));
}

void BeginEarlyInSeason(World& world) {
    constexpr std::int64_t week = 7;
    const std::int64_t today = Today(world), age = today - DayOf(CurrentSeason(world).start);
    if (age >= week) world.Server().seasonShift += age;
}

namespace {

Time EnterCurrentSeason(World& world, Player& player) {
    const Season season = CurrentSeason(world);
    if (player.document.season < season.number) {
        player.document.season = season.number;
        player.document.seasonEnd = static_cast<std::uint64_t>(season.end.milliseconds);
    }
    return season.end;
}
CATCH_UP(EnterCurrentSeason)

}  // namespace
}  // namespace Korrund
