#pragma once

#include <cstdint>

#include "Tovrenn.StaticData/EntityId.h"

// How numbers grow with the level of a card. Matches and card pages both use these functions, so that they agree.

namespace Korrund {

// absolute x level + (1 + modificator x levelModifier)^level x value. Level 0 gives the value itself.
float ScaleToLevel(float value, float modificator, float absolute, float levelModifier, int level);

// The same, with the growth factor of the rarity in the economy `initTransactionId`.
float GetFinalAttribute(EntityId initTransactionId, float baseVal, float baseMulti, float baseAbs, int cardLevel,
                        std::uint32_t rarity);

}  // namespace Korrund
