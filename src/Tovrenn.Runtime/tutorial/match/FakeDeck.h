#pragma once

#include <span>
#include <vector>

#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {

// The player's cards in a match without the servers. They are drawn in their order, round and round.
class FakeDeck {
public:
    FakeDeck() = default;
    explicit FakeDeck(std::span<const EntityId> cardIds);  // what is no card is left out

    const MatchManager::Hand& Hand() const { return hand_; }  // four, and the next one
    const MatchCardData* At(int slot) const;                  // null where there is none
    void Replace(int slot);                                   // by the next one

private:
    void Put(std::size_t slot, std::size_t card);
    std::size_t GetNextCard();

    std::vector<MatchCardData> cards_;
    MatchManager::Hand hand_;
    std::array<std::size_t, std::tuple_size_v<MatchManager::Hand>> held_{};  // which of the cards those are
    std::size_t cardLoop_ = 0;
};

}  // namespace Korrund
