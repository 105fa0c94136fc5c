#pragma once

#include <array>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/stats/CardStat.h"
#include "Tovrenn.StaticData/stats/ObjectExtractor.h"

// Behind CardStatsExtractorFactory: each statistic is a function that fills its line from these.

namespace Korrund {

struct GMatchAreaSkill;
struct GMatchBuff;
struct GMatchFactory;
struct GMatchMobile;
struct GMatchObj;
struct TargetModifier;

// A skill's entity with what stands in it; all null when there is no skill.
struct SkillEntity {
    explicit SkillEntity(EntityId id);
    const GMatchSkill* skill = nullptr;
    const GMatchAreaSkill* area = nullptr;
    const GMatchChainSkill* chain = nullptr;  // only when it jumps
};

struct StatSource {
    StatSource(const GCard& card, const CardDescription* nested, const GCard* master);

    const GCard& card;
    const CardDescription* nested;  // for what the card brings along
    const GCard& master;            // whose mastery counts
    const GMatchObj* object;        // null for a spell, as the next two
    const GMatchMobile* mobile;
    const GMatchFactory* factory;
    SkillEntity main;    // of the object
    SkillEntity effect;  // of the card itself: a spell

    std::vector<CardStat::HeroMasteryBonus> Bonuses(Attributes attribute) const;

    // A value that grows as the object's attribute does; with mastery when it has one.
    void Scale(CardStat& stat, Attributes attribute) const;
    void ScaleDamage(CardStat& stat) const;
    // The card's unit as a line that tells its level, with its own statistics below.
    void ShowUnit(CardStat& stat, EntityId unit, int levelOffset, std::optional<int> rarity = {}) const;
    void ShowImpact(CardStat& stat, const GMatchSkill& skill) const;  // the unit that the skill leaves behind
    // How long the buff lasts, with what it does below.
    void ShowBuff(CardStat& stat, EntityId buff) const;
};

// The factor against those who carry the tag; nothing when there is none of its own.
std::optional<float> ModifierFor(std::span<const TargetModifier> table, std::string_view tag);

enum class ShownWhen : std::uint8_t { NotZero, AboveOne, ItSays };  // ItSays: the function sets isValid

struct StatDefinition {
    std::array<std::string_view, 4> names;  // that a description may use for it
    void (*fill)(const StatSource& source, CardStat& stat);
    ShownWhen shown = ShownWhen::NotZero;
};

// Those of cards with an object, a mobile object, a factory or an effect are asked only where there is one.
std::span<const StatDefinition> FighterStats();
std::span<const StatDefinition> CompanionStats();  // what a fighter brings along: units, buffs, auras
std::span<const StatDefinition> MobileStats();
std::span<const StatDefinition> FactoryStats();
std::span<const StatDefinition> SpellStats();
std::span<const StatDefinition> DeploymentStats();

}  // namespace Korrund
