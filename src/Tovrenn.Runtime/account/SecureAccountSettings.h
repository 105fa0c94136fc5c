#pragma once

#include "base/Enum.h"

namespace Korrund {

// How the player may leave the popup that secures his account without an identity. `None`: it isn't opened at all.
ENUM(SecureAccountSettings, None, Closable, Mandatory)

}  // namespace Korrund
