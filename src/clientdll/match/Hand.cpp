/*
 * Keeps a player's cards in one list whose order decides what is in the hand, what comes next and
 * what follows. Play and Replace only reorder or overwrite entries, so the number of cards stays
 * as the constructor left it. Callers should ask CanPlay before Play, which doesn't check the slot
 * or the energy.
 */
#include "clientdll/match/Hand.h"

#include <algorithm>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

float CostOf(EntityId card) {
    // The id must belong to a card with data; the constructor drops others for this reason.
    return static_cast<float>(StaticDataManager::GetEntityComponent<GCard>(card)->commandPoints);
}

}  // namespace

Hand::Hand(std::span<const DeckCard> cards, std::mt19937& random) {
    for (const DeckCard& card : cards)
        if (StaticDataManager::GetEntityComponent<GCard>(card.id)) cards_.push_back(card);
    // std::shuffle isn't used, because its order differs between standard libraries.
    for (std::size_t i = cards_.size(); i > 1; i--) std::swap(cards_[i - 1], cards_[random() % i]);
}

const DeckCard* Hand::Card(int slot) const {
    // The pointer refers to a position in the list, so after Play or Replace it may show another
    // card.
    return slot >= 0 && slot <= Slots && slot < static_cast<int>(cards_.size()) ? &cards_[slot] : nullptr;
}

bool Hand::CanPlay(int slot, EntityId card) const {
    const DeckCard* held = slot < Slots ? Card(slot) : nullptr;
    return held && held->id == card && energy_ >= CostOf(card);
}

void Hand::Play(int slot) {
    AddEnergy(-CostOf(Card(slot)->id));
    // With no card waiting, the played one stays in its slot.
    if (cards_.size() <= Slots) return;
    const auto played = cards_.begin() + slot;
    const auto next = cards_.begin() + Slots;
    std::iter_swap(played, next);
    // With eight cards, playing slot 1 swaps positions 1 and 4, then moves the played card from 4
    // to 7; the card at 5 becomes the next one.
    std::rotate(next, next + 1, cards_.end());
}

void Hand::Replace(int slot, DeckCard card) {
    if (!Card(slot)) return;
    const auto place = cards_.begin() + slot;
    // The search starts at the slot itself, so earlier slots aren't noticed. A card found later is
    // swapped in with its stored level, not the level passed in.
    const auto later = std::ranges::find(place, cards_.end(), card.id, &DeckCard::id);
    if (later == cards_.end())
        *place = card;
    else
        std::iter_swap(place, later);
}

void Hand::AddEnergy(float energy) {
    energy_ = std::clamp(energy_ + energy, 0.0f, MaxEnergy);
}

}  // namespace Korrund
