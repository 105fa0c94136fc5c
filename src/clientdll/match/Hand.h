#pragma once

#include <random>
#include <span>
#include <vector>

#include "clientdll/match/Contestant.h"

namespace Korrund {

// The cards that a player holds in a match, and the energy to play them.
class Hand {
public:
    static constexpr int Slots = 4;  // the slot behind them holds the next card
    static constexpr float MaxEnergy = 10;

    Hand() = default;
    Hand(std::span<const DeckCard> cards, std::mt19937& random);

    const DeckCard* Card(int slot) const;         // null for an empty slot; slot Slots is the next card
    bool CanPlay(int slot, EntityId card) const;  // true when the card is in that slot and there is enough energy
    void Play(int slot);                          // pays for the card; the next one takes its slot
    void Replace(int slot, DeckCard card);        // exchanges it with a card that would come later

    float Energy() const { return energy_; }
    void AddEnergy(float energy);  // a negative amount removes energy

private:
    std::vector<DeckCard> cards_;  // hand and following cards, in order
    float energy_ = 5;
};

}  // namespace Korrund
