#pragma once

namespace Corvane {

// Chance in what the player sees; the world's servers have their own. The same seed gives the same course.
class Random {
public:
    static void Seed(unsigned seed);
    static unsigned Number();               // any 32 bits
    static int Range(int from, int below);  // `from` to `below` - 1; `from` when there is nothing between
    static float Range(float from, float to);
};

}  // namespace Corvane
