/*
 * Computes what a line shows at a given level. The base value grows with the level first, and the
 * mastery bonus is then applied to the result; GetTextAtLevel formats it, unless the line is a
 * text.
 */
#include "Tovrenn.StaticData/stats/CardStat.h"

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "base/Format.h"

namespace Korrund {

RECORD(CardDescription)

float CardStat::GetMasteryBonus(int masteryLevel) const {
    float sum = 0;
    // Bonuses add up: with 0.1 from level 1 and 0.05 from level 3, mastery level 2 gives 0.1 and
    // level 3 gives 0.15.
    for (const HeroMasteryBonus& one : masteryBonuses)
        if (one.level <= masteryLevel) sum += one.bonus;
    return sum;
}

float CardStat::GetValueAtLevel(int level, std::uint32_t rarity, int masteryLevel) const {
    float value = float_value;
    // Tested first, because levelMarker is above 0 and would also count as upgradable. Level 4
    // with offset -1 shows 4, since levels count from 0.
    if (baseMulti == levelMarker)
        value = static_cast<float>(level + substatLevelOffset + 1);
    else if (IsUpgradable())
        value = StaticDataManager::GetFinalAttribute(value, baseMulti, absolute, level, rarity);
    return value + value * GetMasteryBonus(masteryLevel);
}

float CardStat::GetMaxValueAtLevel(int level, std::uint32_t rarity, int masteryLevel) const {
    float value = max_value;
    if (IsUpgradable()) value = StaticDataManager::GetFinalAttribute(value, baseMulti, absolute, level, rarity);
    return value + value * GetMasteryBonus(masteryLevel);
}

std::string CardStat::GetTextAtLevel(int level, std::uint32_t rarity, int masteryLevel) const {
    if (baseMulti != levelMarker && !string_value.empty())
        return StaticDataManager::GetLocaleText("stat", string_value);
    std::string text = Format(format, GetValueAtLevel(level, rarity, masteryLevel));
    if (max_value > 0) text += " – " + Format(format, GetMaxValueAtLevel(level, rarity, masteryLevel));
    return text;
}

}  // namespace Korrund
