#pragma once

namespace Korrund {

// Lets bots play the first month of so many new players, without screens: four matches a day, and what a player does
// around them. They look at the field every `pace` seconds. Prints each day of a single one; of several, what came of
// them.
void PlayFirstMonths(int players, double pace);

}  // namespace Korrund
