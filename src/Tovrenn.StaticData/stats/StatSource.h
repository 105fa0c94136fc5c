#pragma once

#include <array>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/stats/CardStat.h"
#include "Tovrenn.StaticData/stats/ObjectExtractor.h"

// Internal to CardStatsExtractorFactory: each statistic is a function that fills its line from a StatSource.

namespace Korrund {

struct GMatchAreaSkill;
struct GMatchBuff;
struct GMatchFactory;
struct GMatchMobile;
struct GMatchObj;
struct TargetModifier;

// A skill's entity with its components; all null when there is no skill.
struct SkillEntity {
    explicit SkillEntity(EntityId id);
    const GMatchSkill* skill = nullptr;
    const GMatchAreaSkill* area = nullptr;
    const GMatchChainSkill* chain = nullptr;  // null unless it jumps
};

struct StatSource {
    StatSource(const GCard& card, const CardDescription* nested, const GCard* master);

    const GCard& card;
    const CardDescription* nested;  // description of the units and buffs that the card brings along
    const GCard& master;            // the card whose mastery counts
    const GMatchObj* object;        // null for a spell, as the next two
    const GMatchMobile* mobile;
    const GMatchFactory* factory;
    SkillEntity main;    // main skill of the object
    SkillEntity effect;  // skill of the card itself, if it is a spell

    std::vector<CardStat::HeroMasteryBonus> Bonuses(Attributes attribute) const;

    // Gives the line the growth of that attribute, with its mastery bonuses.
    void Scale(CardStat& stat, Attributes attribute) const;
    void ScaleDamage(CardStat& stat) const;
    // Makes the line show a unit's level, with the unit's own statistics below.
    void ShowUnit(CardStat& stat, EntityId unit, int levelOffset, std::optional<int> rarity = {}) const;
    void ShowImpact(CardStat& stat, const GMatchSkill& skill) const;  // shows the unit that the skill leaves behind
    // Shows how long the buff lasts, with its effects below.
    void ShowBuff(CardStat& stat, EntityId buff) const;
};

// The factor for targets with that tag; nothing when the table has none.
std::optional<float> ModifierFor(std::span<const TargetModifier> table, std::string_view tag);

enum class ShownWhen : std::uint8_t { NotZero, AboveOne, ItSays };  // ItSays: the function sets isValid

struct StatDefinition {
    std::array<std::string_view, 4> names;  // its names in descriptions
    void (*fill)(const StatSource& source, CardStat& stat);
    ShownWhen shown = ShownWhen::NotZero;
};

// The definitions for cards with an object, a mobile object, a factory or an effect are used only for cards that have
// one.
std::span<const StatDefinition> FighterStats();
std::span<const StatDefinition> CompanionStats();  // what a fighter brings along: units, buffs, auras
std::span<const StatDefinition> MobileStats();
std::span<const StatDefinition> FactoryStats();
std::span<const StatDefinition> SpellStats();
std::span<const StatDefinition> DeploymentStats();

}  // namespace Korrund
