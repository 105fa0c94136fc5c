#pragma once

#include "base/Namespaces.h"

namespace Corvane {

// Random numbers for what the player sees; the simulated world has its own. The same seed gives the same sequence.
class Random {
public:
    static void Seed(unsigned seed);
    static unsigned Number();               // any 32 bits
    static int Range(int from, int below);  // `from` to `below` - 1; `from` when the range is empty
    static float Range(float from, float to);
};

}  // namespace Corvane
