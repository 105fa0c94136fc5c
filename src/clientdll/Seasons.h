#pragma once

#include <cstdint>

#include "base/Time.h"

namespace Korrund {

class World;

// Seasons follow each other without a gap. They are the same for all players, and begin at the start of a day.
struct Season {
    std::int32_t number = 0;  // from 1
    Time start, end;
};

Season SeasonOfDay(World& world, std::int64_t day);
Season CurrentSeason(World& world);

// For a new world: if the current season is older than a week, shifts the seasons so that one begins today.
void BeginEarlyInSeason(World& world);

}  // namespace Korrund
