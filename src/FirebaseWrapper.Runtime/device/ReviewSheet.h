#pragma once

#include "base/Namespaces.h"

namespace Corvane {

// The store asks for stars, in a sheet of the device at the lower edge. The game doesn't learn what the player does.
struct ReviewSheet {
    static bool IsAvailable();  // not on a device without the store's services
    static void Show();
};

}  // namespace Corvane
