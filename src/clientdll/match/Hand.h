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

    const DeckCard* Card(int slot) const;         // null where there is none; Slots is the next one
    bool CanPlay(int slot, EntityId card) const;  // it is in that slot, and there is energy for it
    void Play(int slot);                          // pays for it; the next one takes its place
    void Replace(int slot, DeckCard card);        // one that comes later changes places with it

    float Energy() const { return energy_; }
    void AddEnergy(float energy);  // or takes it

private:
    std::vector<DeckCard> cards_;  // in the order in which they come
    float energy_ = 5;
};

}  // namespace Korrund
