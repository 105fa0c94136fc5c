/*
 * Deals cards from a fixed list into a hand of four slots and a slot for the next card. The
 * constructor fills the slots in list order; Replace moves the next card into the hand and draws a
 * new one. The hand holds copies of the card data, while held_ keeps their indices, which the draw
 * compares to avoid repeats.
 */
#include "Tovrenn.Runtime/tutorial/match/FakeDeck.h"

#include <algorithm>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

constexpr std::size_t nextSlot = 4;

MatchCardData Describe(EntityId id, const GCard& card) {
    MatchCardData data;
    data.assetId = card.assetId;
    data.staticId = id;
    data.commandPoints = card.commandPoints;
    data.rarity = static_cast<std::uint32_t>(card.rarity);
    // A card without an object or area skill keeps the default radius.
    if (const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(card.matchObj)) {
        data.colVolume = object->collVolume;
        data.effectRadius = object->viewDistance;
    } else if (const auto* area = StaticDataManager::GetEntityComponent<GMatchAreaSkill>(card.matchEffect)) {
        data.effectRadius = area->radii;
    }
    data.UpdateInternalData();
    return data;
}

}  // namespace

FakeDeck::FakeDeck(std::span<const EntityId> cardIds) {
    for (const EntityId id : cardIds)
        if (const auto* card = StaticDataManager::GetEntityComponent<GCard>(id)) cards_.push_back(Describe(id, *card));
    if (cards_.empty()) return;
    // Three cards fill five slots as 0, 1, 2, 0, 1; cardLoop_ is then 5, so the next draw is card
    // 2.
    for (; cardLoop_ < hand_.size(); cardLoop_++) Put(cardLoop_, cardLoop_ % cards_.size());
}

const MatchCardData* FakeDeck::At(int slot) const {
    // A negative slot becomes a huge index and fails the range check.
    const auto index = static_cast<std::size_t>(slot);
    return index < hand_.size() && hand_[index] ? &*hand_[index] : nullptr;
}

void FakeDeck::Replace(int slot) {
    // The hand is changed first, so that GetNextCard() already counts the moved card as held.
    Put(static_cast<std::size_t>(slot), held_[nextSlot]);
    Put(nextSlot, GetNextCard());
}

void FakeDeck::Put(std::size_t slot, std::size_t card) {
    held_.at(slot) = card;
    hand_.at(slot) = cards_[card];
}

// Skips cards that are already in the hand, if the deck has any other.
std::size_t FakeDeck::GetNextCard() {
    while (true) {
        const std::size_t card = cardLoop_++ % cards_.size();
        // With four cards or fewer the whole deck may be in the hand and the search would never
        // end, so repeats are allowed. From five on, one index is always free.
        if (cards_.size() <= nextSlot || !std::ranges::count(std::span(held_).first(nextSlot), card)) return card;
    }
}

}  // namespace Korrund
