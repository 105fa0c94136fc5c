#pragma once

#include <span>
#include <vector>

#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {

// The player's deck in a match without the servers. The cards are drawn in order, again and again.
class FakeDeck {
public:
    FakeDeck() = default;
    explicit FakeDeck(std::span<const EntityId> cardIds);  // ids that aren't cards are ignored

    const MatchManager::Hand& Hand() const { return hand_; }  // four cards and the next one
    const MatchCardData* At(int slot) const;                  // null for an empty or invalid slot
    void Replace(int slot);                                   // replaces the card by the next one

private:
    void Put(std::size_t slot, std::size_t card);
    std::size_t GetNextCard();

    std::vector<MatchCardData> cards_;
    MatchManager::Hand hand_;
    std::array<std::size_t, std::tuple_size_v<MatchManager::Hand>> held_{};  // the cards' indices in the deck
    std::size_t cardLoop_ = 0;
};

}  // namespace Korrund
