/*
 * Turns the ids stored in components into entities or components through StaticDataManager, and
 * works out from them what a card is and what it can hit. The path runs from a card's matchObj to
 * a GMatchObj, from there to the skills in its slots, and from each skill to its target rows.
 * Nothing is kept between calls, so each one looks its ids up again.
 */
#include "Tovrenn.StaticData/DataExtensions.h"

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

const Entity* Find(EntityId id) {
    return StaticDataManager::GetEntity(id);
}

void AddTargets(std::vector<TargetType>& targets, std::span<const GMatchTargetTable> table) {
    for (const GMatchTargetTable& row : table) targets.push_back(row.type);
}

// An id without a GMatchSkill adds nothing, so callers pass slot and effect ids without checking
// them first.
void AddSkillTargets(std::vector<TargetType>& targets, EntityId skill) {
    if (const auto* found = StaticDataManager::GetEntityComponent<GMatchSkill>(skill))
        AddTargets(targets, found->gMatchTargetTable);
}

}  // namespace

const Entity* GetSpawnObj(const GMatchFactory& factory) {
    return Find(factory.spawnObj);
}
const Entity* GetSpawnObj(const GMatchDropBuff& buff) {
    return Find(buff.spawnObj);
}
const Entity* GetDeathObj(const GMatchDropBuff& buff) {
    return Find(buff.deathObj);
}
const Entity* GetDeathObject(const GMatchObj& object) {
    return Find(object.deathObj);
}
const Entity* GetDeathEffect(const GMatchObj& object) {
    return Find(object.deathEffect);
}
const Entity* GetSkillSlotMain(const GMatchObj& object) {
    return Find(object.skillSlotMain);
}
const Entity* GetSkillSlotSecond(const GMatchObj& object) {
    return Find(object.skillSlotSecond);
}
const Entity* GetDamageBuff(const GMatchSkill& skill) {
    return Find(skill.damageBuff);
}
const Entity* GetUsageBuff(const GMatchSkill& skill) {
    return Find(skill.usageBuff);
}
const Entity* GetUsageEffect(const GMatchSkill& skill) {
    return Find(skill.usageEffect);
}
const Entity* GetBuff(const BuffObj& buff) {
    return Find(buff.Buff);
}
const Entity* GetLeague(const LeagueObj& league) {
    return Find(league.League);
}
const Entity* GetMatchObj(const GCard& card) {
    return Find(card.matchObj);
}
const Entity* GetMatchEffect(const GCard& card) {
    return Find(card.matchEffect);
}
const GMatchAura* GetAura(const GMatchObj& object) {
    return StaticDataManager::GetEntityComponent<GMatchAura>(object.aura);
}

// Rows whose entity has no GMatchDropBuff are skipped, so the order of Buffs decides when several
// would fit.
const GMatchDropBuff* GetDropBuff(const GMatchObj& object) {
    for (const BuffObj& row : object.Buffs)
        if (const auto* buff = StaticDataManager::GetEntityComponent<GMatchDropBuff>(row.Buff)) return buff;
    return nullptr;
}

const Entity* GetChargeBuff(const GMatchObj& object) {
    // GetComponent accepts null, so a row whose id finds nothing is passed over like a buff of
    // another kind.
    for (const BuffObj& row : object.Buffs)
        if (const Entity* buff = GetBuff(row); GetComponent<GMatchChargeBuff>(buff)) return buff;
    return nullptr;
}

RarityMode GetRarity(const GCard& card) {
    return static_cast<RarityMode>(card.rarity);
}

CardType GetDisplayType(const GCard& card) {
    const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(card.matchObj);
    // A card that has no object, for instance one with just a matchEffect, counts as a spell.
    if (!object) return CardType::Spell;
    switch (object->targetType) {
        case TargetType::Static:
        case TargetType::Building:
            // It is enough that the main slot's id finds an entity; whether that entity is a skill
            // is not looked at.
            return GetSkillSlotMain(*object) ? CardType::Defense : CardType::Structure;
        case TargetType::Mobile:
            return CardType::GroundUnit;
        case TargetType::Aircraft:
            return CardType::AirUnit;
        case TargetType::Titan:
            // The tag is read from the card, not from its object.
            return card.HasTag("robot") ? CardType::Robot : CardType::Hero;
        default:
            return CardType::Spell;
    }
}

TargetType GetCardTargetType(const GCard& card) {
    const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(card.matchObj);
    return object ? object->targetType : TargetType::Support;
}

// Rows of the main slot come first. A type that both skills hit appears twice: Mobile and
// Building, then Mobile, gives three entries.
std::vector<TargetType> GetTargets(const GMatchObj& object) {
    std::vector<TargetType> targets;
    AddSkillTargets(targets, object.skillSlotMain);
    AddSkillTargets(targets, object.skillSlotSecond);
    return targets;
}

std::vector<TargetType> GetTargetsType(const GCard& card) {
    std::vector<TargetType> targets;
    if (const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(card.matchObj)) {
        targets = GetTargets(*object);
        // The aura counts just when the skills gave no target, and the death effect below just
        // when the aura gave none either.
        if (const GMatchAura* aura = GetAura(*object); aura && targets.empty())
            AddTargets(targets, aura->gMatchTargetTable);
        if (targets.empty()) AddSkillTargets(targets, object->deathEffect);
    }
    // Outside the block above, so the effect's targets are added to those of the object, and a
    // card without an object still gets them.
    AddSkillTargets(targets, card.matchEffect);
    return targets;
}

std::vector<TargetType> ExtractTargetTypes(std::span<const GMatchTargetTable> table) {
    std::vector<TargetType> targets;
    AddTargets(targets, table);
    return targets;
}

}  // namespace Korrund
