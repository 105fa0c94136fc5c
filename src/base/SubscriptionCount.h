#pragma once

#include <cstddef>

#include "base/Namespaces.h"

namespace Corvane {

// The number of subscriptions to all signals, for finding leaks.
std::size_t SubscriptionCount();

}  // namespace Corvane
