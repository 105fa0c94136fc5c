/*
 * Draws all numbers from one generator that starts from FreshSeed(); Seed() restarts it, so the
 * same calls then repeat their results.
 */
#include "Engine/Random.h"

#include <random>

#include "base/Repeatable.h"

namespace Corvane {
namespace {

std::mt19937& Generator() {
    static std::mt19937 generator{FreshSeed()};
    return generator;
}

}  // namespace

void Random::Seed(unsigned seed) {
    Generator().seed(seed);
}

unsigned Random::Number() {
    return static_cast<unsigned>(Generator()());
}

int Random::Range(int from, int below) {
    // Range(1, 7) gives 1 to 6; an empty or reversed range gives from without advancing the
    // generator.
    return below > from ? std::uniform_int_distribution(from, below - 1)(Generator()) : from;
}

float Random::Range(float from, float to) {
    // 24 bits, so that rounding never gives `to` itself
    return from + (to - from) * (static_cast<float>(Number() >> 8) / 16777216.0f);
}

}  // namespace Corvane
