#pragma once

#include <cstddef>

namespace Corvane {

// The subscribers of all signals: for finding those that never leave.
std::size_t SubscriptionCount();

}  // namespace Corvane
