#pragma once

#include <cstdint>
#include <string>

namespace Korrund {

// Lets bots play matches through the native library, as fast as it can, and prints their course or, of several, what
// came of them. `type` is an EMatchType or the name of an event. Both sides play as one league does, from 1 on; when it
// is 0, as all in turn, and every other match with decks drawn from all cards. Answers the status to end the program
// with.
int PlayBotMatches(const std::string& type, std::uint32_t seed, int count, int league);

}  // namespace Korrund
