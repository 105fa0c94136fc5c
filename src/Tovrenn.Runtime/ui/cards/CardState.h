#pragma once

#include "base/Enum.h"

namespace Korrund {

// Possesed: owned. New: owned but not looked at yet. Unlocked: available in the player's league. Locked: only in a
// higher league.
ENUM(CardState, Possesed, New, Unlocked, Locked)

}  // namespace Korrund
