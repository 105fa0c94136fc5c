#pragma once

#include <cstdint>

namespace Korrund {

// The number of an entity of the game data. 0 and everything from 4294967295 up mean "none".
using EntityId = std::uint64_t;

inline constexpr EntityId NoEntity = ~EntityId{0};  // returned by look-ups that find nothing

constexpr bool IsSet(EntityId id) {
    return id > 0 && id < 4294967295;
}

}  // namespace Korrund
