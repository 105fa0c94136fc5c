#pragma once

#include "base/Enum.h"

namespace Korrund {

// Owned; owned and not looked at yet; to be had in the player's league; only in a higher one.
ENUM(CardState, Possesed, New, Unlocked, Locked)

}  // namespace Korrund
