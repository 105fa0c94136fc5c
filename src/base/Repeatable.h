#pragma once

#include <cstdint>

#include "base/Namespaces.h"

// Lets tests run the same way on every day and machine. The build for players ignores both variables.
namespace Corvane {

// A seed for random numbers: MIREVALE_SEED, or else a new one each time.
unsigned FreshSeed();

// MIREVALE_CLOCK_SHIFT: the seconds by which the device's clock is ahead of the machine's.
std::int64_t ClockShift();

}  // namespace Corvane
