#pragma once

namespace Korrund {

// Lets bots play the first month of that many new players, without screens: four matches a day, and a player's usual
// actions between them. They look at the field every `pace` seconds, and every second player leads his hero into his
// attacks. Prints each day of a single player, or the statistics of several.
void PlayFirstMonths(int players, double pace);

}  // namespace Korrund
