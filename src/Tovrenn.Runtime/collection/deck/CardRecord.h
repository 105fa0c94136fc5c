#pragma once

#include <memory>
#include <vector>

#include "Tovrenn.Runtime/core/MetaCards.h"

// The deck page and its presenter share the same records and lists: a change by one is visible to the other.

namespace Korrund {

using CardRecord = std::shared_ptr<MetaCard>;
using CardRecords = std::vector<CardRecord>;

inline bool IsOwned(const MetaCard& card) {
    return card.slot != MetaDecksData::NoCard;
}
inline bool IsHero(const MetaCard& card) {
    return card.rarity == RarityMode::Legendary;
}
inline bool HasCopiesForUpgrade(const MetaCard& card) {
    return !IsHero(card) && card.upgradeCardAmount != 0 && card.amount >= card.upgradeCardAmount;
}

inline float AverageEnergy(const CardRecords& cards) {  // 0 for an empty list
    float sum = 0;
    for (const CardRecord& card : cards) sum += static_cast<float>(card->cmdPoints);
    return cards.empty() ? 0 : sum / static_cast<float>(cards.size());
}

}  // namespace Korrund
