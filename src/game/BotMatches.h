#pragma once

#include <cstdint>

namespace Korrund {

// Lets bots play matches through the native library, as fast as it can, and prints their course or, of several, what
// came of them. Answers the status to end the program with.
int PlayBotMatches(std::uint32_t seed, int count);

}  // namespace Korrund
