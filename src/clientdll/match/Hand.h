#pragma once

#include <random>
#include <span>
#include <vector>

#include "clientdll/match/Contestant.h"

namespace Korrund {

// The cards that a player holds in a match, and the energy to play them.
class Hand {
public:
    static constexpr int Slots = 4;  // the next card stands behind them
    static constexpr float MaxEnergy = 10;

    Hand() = default;
    Hand(std::span<const DeckCard> cards, std::mt19937& random);

    const DeckCard* Card(int slot) const;  // null where there is none; Slots is the next one
    void Play(int slot);                   // the next one takes its place

    float Energy() const { return energy_; }
    void AddEnergy(float energy);  // or takes it

private:
    std::vector<DeckCard> cards_;  // in the order in which they come
    float energy_ = 5;
};

}  // namespace Korrund
