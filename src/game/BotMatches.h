#pragma once

#include <cstdint>
#include <string>

namespace Korrund {

// Lets bots play matches through the native library, as fast as it can, and prints their course or, of several, what
// came of them. `type` is an EMatchType or the name of an event. Answers the status to end the program with.
int PlayBotMatches(const std::string& type, std::uint32_t seed, int count);

}  // namespace Korrund
