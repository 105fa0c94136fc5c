#include "clientdll/Seasons.h"

#include <algorithm>

#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/ServerNumbers.h"

namespace Korrund {

struct SeasonNumbers {
    static constexpr auto Section = "seasons";
    std::int64_t firstDay = 0;  // since 1970
    std::int64_t days = 1;
    FIELDS(SeasonNumbers, firstDay, days)
};
RECORD(SeasonNumbers)

Season SeasonOfDay(std::int64_t day) {
    const SeasonNumbers& numbers = ServerNumbers<SeasonNumbers>();
    const std::int64_t number = std::max<std::int64_t>(day - numbers.firstDay, 0) / numbers.days + 1;
    const std::int64_t endDay = numbers.firstDay + number * numbers.days;
    return {static_cast<std::int32_t>(number), StartOfDay(endDay - numbers.days), StartOfDay(endDay)};
}

Season CurrentSeason(World& world) {
    return SeasonOfDay(Today(world));
}

namespace {

Corvane::Time EnterCurrentSeason(World& world, Player& player) {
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
