#pragma once

#include "base/Enum.h"

namespace Korrund {

ENUM(EMatchState, Lobby, Counter, Combat, Result)  // Counter: the countdown before the first card
ENUM(EMatchCombatState, Normal, Boost, Overtime)
ENUM(SpawnCardResult, success, notEnoughEnergy, soonEnoughEnergy, invalidPosition, invalidSlot, maxNumberOfUnits)

}  // namespace Korrund
