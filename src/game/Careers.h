#pragma once

namespace Korrund {

struct Options;

// Lets bots play the first days of new players, without screens. Between their battles they do what people do: open
// chests, collect rewards, buy heroes, and upgrade the cards that they play. Every second player leads his hero into
// his attacks. Prints each day of a single player's month, each month of longer careers, and then the statistics.
void PlayCareers(const Options& options);

}  // namespace Korrund
