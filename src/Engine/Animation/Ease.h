#pragma once

#include "base/Enum.h"

namespace Corvane {

// How a motion spreads over its time: Out arrives softly, Back goes a little too far first, In gathers speed, Wave goes
// there and back.
ENUM(Ease, Out, Back, In, Linear, Wave)

float Eased(Ease ease, float part);  // 0 to 1

}  // namespace Corvane
