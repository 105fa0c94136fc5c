#pragma once

#include <cstddef>

namespace Corvane {

// The number of subscriptions to all signals, for finding leaks.
std::size_t SubscriptionCount();

}  // namespace Corvane
