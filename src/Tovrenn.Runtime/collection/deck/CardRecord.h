#pragma once

#include <memory>
#include <vector>

#include "Tovrenn.Runtime/core/MetaCards.h"

// The deck page and its presenter hold the same records and the same lists: what one changes, the other sees.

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

inline float AverageEnergy(const CardRecords& cards) {  // 0 of none
    float sum = 0;
    for (const CardRecord& card : cards) sum += static_cast<float>(card->cmdPoints);
    return cards.empty() ? 0 : sum / static_cast<float>(cards.size());
}

}  // namespace Korrund
