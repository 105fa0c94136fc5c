#pragma once

#include <cstdint>

// What lets a test take the same course on every day and machine. The build for players reads neither variable.
namespace Corvane {

// For a generator of chance: MIREVALE_SEED, or else another number each time.
unsigned FreshSeed();

// MIREVALE_CLOCK_SHIFT: the seconds by which the device's clock is ahead of the machine's.
std::int64_t ClockShift();

}  // namespace Corvane
