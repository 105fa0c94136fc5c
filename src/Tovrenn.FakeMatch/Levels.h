#pragma once

#include <algorithm>
#include <cstdint>

#include "Tovrenn.StaticData/LevelScaling.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// An attribute at that level, as the page of the card shows it.
inline float GetModifiedValue(const GMatchObj& object, Attributes attribute, float levelModifier, std::uint32_t level,
                              float value) {
    const auto row = std::ranges::find(object.gMatchObjAttributes, attribute, &GMatchObjAttribute::attribute);
    if (row == object.gMatchObjAttributes.end()) return value;
    return ScaleToLevel(value, row->modificator, row->absolute, levelModifier, static_cast<int>(level));
}

// The level of a spawned object, from that of its maker.
inline std::uint32_t AddLevels(std::uint32_t level, int offset) {
    return static_cast<std::uint32_t>(std::max(static_cast<int>(level) + offset, 0));
}

// The growth factor of a spawned object: its maker's, unless the maker's data (a factory, a dropping buff) sets another
// rarity.
template <class Maker>
float GrowthOfSpawned(const Maker& maker, std::uint32_t level, float own) {
    return maker.spawnObjOverideRarity
               ? StaticDataManager::GetLevelModifierForRarity(static_cast<int>(level), maker.spawnObjRarity)
               : own;
}

}  // namespace Korrund
