#pragma once

#include <cstdint>

namespace Korrund {

// The number of an entity of the game data. 0 and everything from 4294967295 up refer to none.
using EntityId = std::uint64_t;

inline constexpr EntityId NoEntity = ~EntityId{0};  // the answer of look-ups that find none

constexpr bool IsSet(EntityId id) {
    return id > 0 && id < 4294967295;
}

}  // namespace Korrund
