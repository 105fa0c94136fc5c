#pragma once

#include <cstdint>
#include <string>

namespace Korrund {

// Lets bots play matches through the native library, as fast as possible, and prints the course of a single match or
// the statistics of several. `type` is an EMatchType or the name of an event. Both sides have decks and levels of
// `league`, which counts from 1; with 0, of all leagues in turn, and in every other match decks drawn from all cards.
// Returns the program's exit status.
int PlayBotMatches(const std::string& type, std::uint32_t seed, int count, int league);

}  // namespace Korrund
