#pragma once

#include <cmath>
#include <cstdint>

#include "base/Namespaces.h"

namespace Corvane {

// To the nearest whole number; a half goes to the even one.
inline std::int32_t RoundToInt(double number) {
    return static_cast<std::int32_t>(std::lrint(number));
}

}  // namespace Corvane
