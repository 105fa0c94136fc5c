#include "clientdll/match/Hand.h"

#include <algorithm>

namespace Korrund {

Hand::Hand(std::span<const DeckCard> cards, std::mt19937& random) {
    for (const DeckCard& card : cards)
        if (IsSet(card.id)) cards_.push_back(card);
    // Not std::shuffle: its order differs from one standard library to the next.
    for (std::size_t i = cards_.size(); i > 1; i--) std::swap(cards_[i - 1], cards_[random() % i]);
}

const DeckCard* Hand::Card(int slot) const {
    return slot >= 0 && slot <= Slots && slot < static_cast<int>(cards_.size()) ? &cards_[slot] : nullptr;
}

void Hand::Play(int slot) {
    if (cards_.size() <= Slots) return;
    const auto played = cards_.begin() + slot;
    const auto next = cards_.begin() + Slots;
    std::iter_swap(played, next);
    std::rotate(next, next + 1, cards_.end());
}

void Hand::AddEnergy(float energy) {
    energy_ = std::clamp(energy_ + energy, 0.0f, MaxEnergy);
}

}  // namespace Korrund
