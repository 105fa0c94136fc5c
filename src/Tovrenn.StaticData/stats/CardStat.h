#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

namespace Korrund {

// One line on the page of a card. `format` is for base/Format.h. Its kind is tested in this order: baseMulti is
// levelMarker: the level of a unit that the card spawns, with the unit's own lines in `substats`; string_value is not
// empty: a text of table "stat"; max_value is above 0: a range; else one number.
struct CardStat {
    // The bonus of a hero from that mastery level on: 0.1 is 10 %.
    struct HeroMasteryBonus {
        int level = 0;
        float bonus = 0;
    };
    static constexpr float levelMarker = std::numeric_limits<float>::max();

    std::vector<HeroMasteryBonus> masteryBonuses;  // by level
    std::string substatName;                       // text of table "stat" above the substats
    std::string statId;
    std::string nameLocId;  // set by the screen, like the picture, from statId
    std::string picture;
    float float_value = 0;
    float absolute = 0;   // growth for each level, absolute
    float baseMulti = 0;  // growth for each level, relative
    std::string string_value;
    std::string format = "{0}";
    bool isValid = false;  // false: the line isn't shown
    std::vector<CardStat> substats;
    int subrarity = -1;  // rarity of the unit that the substats describe
    int substatLevelOffset = 0;
    float max_value = 0;

    bool IsUpgradable() const { return baseMulti > 0 || absolute != 0; }
    bool IsAffectedByHeroMastery() const { return !masteryBonuses.empty(); }
    float GetMasteryBonus(int masteryLevel) const;

    // Levels count from 0.
    float GetValueAtLevel(int level, std::uint32_t rarity, int masteryLevel = 0) const;
    float GetMaxValueAtLevel(int level, std::uint32_t rarity, int masteryLevel = 0) const;
    std::string GetTextAtLevel(int level, std::uint32_t rarity, int masteryLevel = 0) const;  // as it is displayed
};

}  // namespace Korrund
