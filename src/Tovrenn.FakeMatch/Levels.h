#pragma once

#include <algorithm>
#include <cstdint>

#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// The level of what somebody makes, from his own.
inline std::uint32_t AddLevels(std::uint32_t level, int offset) {
    return static_cast<std::uint32_t>(std::max(static_cast<int>(level) + offset, 0));
}

// Its growth: as its maker's, unless its data (a factory, a dropping buff) gives it a rarity of its own.
template <class Maker>
float GrowthOfSpawned(const Maker& maker, std::uint32_t level, float own) {
    return maker.spawnObjOverideRarity
               ? StaticDataManager::GetLevelModifierForRarity(static_cast<int>(level), maker.spawnObjRarity)
               : own;
}

}  // namespace Korrund
