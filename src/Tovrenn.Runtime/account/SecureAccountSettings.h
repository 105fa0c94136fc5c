#pragma once

#include "base/Enum.h"

namespace Korrund {

// How the player may close the popup that secures his account without linking an identity. `None`: the popup isn't
// opened.
ENUM(SecureAccountSettings, None, Closable, Mandatory)

}  // namespace Korrund
