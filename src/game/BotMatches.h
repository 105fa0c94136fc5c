#pragma once

namespace Korrund {

struct Options;

// Lets bots play matches through the native library, as fast as possible, and prints the course of a single match or
// the statistics of several. Both sides have decks and levels of the league; without one, of all leagues in turn, and
// in every other match decks drawn from all cards. Returns the program's exit status.
int PlayBotMatches(const Options& options);

}  // namespace Korrund
