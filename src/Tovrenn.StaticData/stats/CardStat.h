#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

namespace Korrund {

// One line on the page of a card. `format` is for base/Format.h. What it is, tested in this order:
// baseMulti is levelMarker: the level of a unit that the card brings along, with the unit's own lines in `substats`;
// string_value is not empty: a text of table "stat"; max_value is above 0: a span; else one number.
struct CardStat {
    // From that mastery level on the hero has so much more: 0.1 is 10 %.
    struct HeroMasteryBonus {
        int level = 0;
        float bonus = 0;
    };
    static constexpr float levelMarker = std::numeric_limits<float>::max();

    std::vector<HeroMasteryBonus> masteryBonuses;  // by level
    std::string substatName;                       // text of table "stat" above the substats
    std::string statId;
    std::string nameLocId;  // this and the picture are the screen's to fill, from statId
    std::string picture;
    float float_value = 0;
    float absolute = 0;   // more for each level
    float baseMulti = 0;  // growth with each level
    std::string string_value;
    std::string format = "{0}";
    bool isValid = false;  // is shown
    std::vector<CardStat> substats;
    int subrarity = -1;  // of what the substats tell about
    int substatLevelOffset = 0;
    float max_value = 0;

    bool IsUpgradable() const { return baseMulti > 0 || absolute != 0; }
    bool IsAffectedByHeroMastery() const { return !masteryBonuses.empty(); }
    float GetMasteryBonus(int masteryLevel) const;

    // Levels count from 0.
    float GetValueAtLevel(int level, std::uint32_t rarity, int masteryLevel = 0) const;
    float GetMaxValueAtLevel(int level, std::uint32_t rarity, int masteryLevel = 0) const;
    std::string GetTextAtLevel(int level, std::uint32_t rarity, int masteryLevel = 0) const;  // as players read it
};

}  // namespace Korrund
