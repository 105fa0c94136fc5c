/*
 * Reads a random seed and a clock shift from environment variables, in developer builds only.
 */
#include "base/Repeatable.h"

#include <cstdlib>
#include <optional>
#include <random>

#include "base/Build.h"

namespace Corvane {
namespace {

std::optional<std::int64_t> DevelopersNumber(const char* variable) {
    const char* text = IsDeveloperBuild() ? std::getenv(variable) : nullptr;
    // Text that doesn't begin with a number counts as 0, not as unset.
    return text ? std::optional<std::int64_t>(std::strtoll(text, nullptr, 10)) : std::nullopt;
}

}  // namespace

unsigned FreshSeed() {
    const std::optional<std::int64_t> seed = DevelopersNumber("MIREVALE_SEED");
    return seed ? static_cast<unsigned>(*seed) : std::random_device()();
}

std::int64_t ClockShift() {
    // Read at the first call and then fixed, so the shift can't change during a run.
    static const std::int64_t shift = DevelopersNumber("MIREVALE_CLOCK_SHIFT").value_or(0);
    return shift;
}

}  // namespace Corvane
