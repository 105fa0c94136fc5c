/*
 * Gathers the components behind a card once, so that the stat functions can read them without
 * lookups of their own, and offers the steps those functions share. Scale and ScaleDamage add
 * growth to a stat but leave its value alone, whereas the Show functions fill in a stat together
 * with the lines below it. A unit leads back into the card statistics through ExtractUnit, with
 * the current card as its master.
 */
#include "Tovrenn.StaticData/stats/StatSource.h"

#include <algorithm>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

SkillEntity::SkillEntity(EntityId id) {
    const Entity* entity = StaticDataManager::GetEntity(id);
    skill = GetComponent<GMatchSkill>(entity);
    area = GetComponent<GMatchAreaSkill>(entity);
    chain = GetComponent<GMatchChainSkill>(entity);
    // A chain without rows counts as no chain, so callers need to test only the pointer.
    if (chain && chain->gMatchChainTable.empty()) chain = nullptr;
}

// `main` is built from the member `object`, so `object` must be declared before it in the class.
// Without a master, the card is its own.
StatSource::StatSource(const GCard& card, const CardDescription* nested, const GCard* master)
    : card(card),
      nested(nested),
      master(master ? *master : card),
      object(StaticDataManager::GetEntityComponent<GMatchObj>(card.matchObj)),
      mobile(StaticDataManager::GetEntityComponent<GMatchMobile>(card.matchObj)),
      factory(StaticDataManager::GetEntityComponent<GMatchFactory>(card.matchObj)),
      main(object ? object->skillSlotMain : NoEntity),
      effect(card.matchEffect) {}

std::vector<CardStat::HeroMasteryBonus> StatSource::Bonuses(Attributes attribute) const {
    std::vector<CardStat::HeroMasteryBonus> bonuses;
    // Mastery belongs to the master, so a unit gets the bonuses of the card that brings it. No
    // titan or no mastery gives an empty list.
    const auto* titan = StaticDataManager::GetEntityComponent<GMatchTitan>(master.matchObj);
    const auto* mastery = titan ? StaticDataManager::GetEntityComponent<GMatchMastery>(titan->mastery) : nullptr;
    if (!mastery) return bonuses;
    for (const MasteryLevelOverride& row : mastery->Overides)
        for (const MasteryAttributeOverride& one : row.attr)
            if (one.attribute == attribute) bonuses.push_back({row.lvl, one.modificator});
    // Orders the bonuses by level; those of equal level keep their order in the table.
    std::ranges::stable_sort(bonuses, {}, &CardStat::HeroMasteryBonus::level);
    return bonuses;
}

void StatSource::Scale(CardStat& stat, Attributes attribute) const {
    // Reads `object` without a test. Without a matching row the stat keeps the growth it had.
    const auto row = std::ranges::find(object->gMatchObjAttributes, attribute, &GMatchObjAttribute::attribute);
    if (row == object->gMatchObjAttributes.end()) return;
    stat.baseMulti = row->modificator;
    stat.absolute = row->absolute;
}

void StatSource::ScaleDamage(CardStat& stat) const {
    Scale(stat, Attributes::MainDamage);
    stat.masteryBonuses = Bonuses(Attributes::MainDamage);
}

void StatSource::ShowUnit(CardStat& stat, EntityId unit, int levelOffset, std::optional<int> rarity) const {
    // Set before the lookup, so a stat whose unit does not exist carries the marker too, but is
    // not made valid here.
    stat.baseMulti = CardStat::levelMarker;
    const Entity* entity = StaticDataManager::GetEntity(unit);
    if (!entity) return;
    if (const auto* seen = GetComponent<GMatchEntity>(entity)) stat.statId = seen->sceneAssetId;
    stat.substatLevelOffset = levelOffset;
    if (rarity) stat.subrarity = *rarity;
    stat.format = StaticDataManager::GetLocaleText("gui", "cardinfo_level");
    stat.substats = ExtractUnit(stat, unit, nested, card);
    stat.isValid = true;
}

void StatSource::ShowImpact(CardStat& stat, const GMatchSkill& skill) const {
    if (const auto* unit = StaticDataManager::GetEntityComponent<GMatchEntity>(skill.impactObj))
        stat.string_value = unit->sceneAssetId;
    ShowUnit(stat, skill.impactObj, skill.impactObjLvlOffset);
}

void StatSource::ShowBuff(CardStat& stat, EntityId buff) const {
    // An unknown buff leaves the stat unchanged.
    if (const Entity* entity = StaticDataManager::GetEntity(buff))
        stat.substats = ExtractBuff(stat, *entity, nested, true, false);
}

std::optional<float> ModifierFor(std::span<const TargetModifier> table, std::string_view tag) {
    // The first row with the tag counts. An empty result tells a missing row from a modifier of 0.
    const auto row = std::ranges::find(table, tag, &TargetModifier::tag);
    return row == table.end() ? std::nullopt : std::optional(row->modifier);
}

}  // namespace Korrund
