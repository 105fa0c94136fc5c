// Statistics of a fighter and of its own attacks.

#include <algorithm>
#include <cmath>

#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/stats/StatSource.h"

namespace Korrund {
namespace {

// The damage of a single-target skill or, with `area`, of an area skill.
float DamageOf(const SkillEntity& skill, bool area) {
    // The two sides of `!=` are "has no area component" and the request, so damage passes only
    // when the kind of skill matches `area`. An area skill asked for with `area` false gives 0,
    // and so does an entity without a skill.
    return skill.skill && !skill.area != area ? static_cast<float>(skill.skill->damage) : 0;
}

// Lists the jumps of a chain below the damage of its first hit.
void ShowJumps(const StatSource& source, CardStat& stat) {
    // ExtractChainSkill multiplies the value already in `stat` and copies its format and growth,
    // so float_value and ScaleDamage must come first.
    if (source.main.chain)
        stat.substats = ExtractChainSkill(stat, *source.main.chain, source.Bonuses(Attributes::MainDamage));
}

float DamagePerSecond(const GMatchSkill& skill) {
    // bulletOffset is in seconds, coolDown and salveInterval are in milliseconds. An offset of 0.3
    // and a cooldown of 1200 make 1500 ms, so 100 damage gives about 66.7 per second. With two or
    // more salves, or no cooldown, salveInterval is used instead.
    const float interval = skill.coolDown >= 1 && skill.salves < 2
                               ? skill.bulletOffset * 1000 + static_cast<float>(skill.coolDown)
                               : static_cast<float>(skill.salveInterval);
    // An interval of 0 gives 0 and not a division by zero.
    return interval > 0 ? static_cast<float>(skill.damage) / (interval / 1000) : 0;
}

void LifePoint(const StatSource& source, CardStat& stat) {
    // A totem keeps the value the stat came with, but still gets the growth and the mastery
    // bonuses.
    if (source.object->targetType != TargetType::Totem) stat.float_value = static_cast<float>(source.object->health);
    source.Scale(stat, Attributes::LifePoint);
    stat.masteryBonuses = source.Bonuses(Attributes::LifePoint);
}

void AttackDamage(const StatSource& source, CardStat& stat) {
    stat.float_value = DamageOf(source.main, false);
    source.ScaleDamage(stat);
    ShowJumps(source, stat);
}

void AttackAreaDamage(const StatSource& source, CardStat& stat) {
    stat.float_value = DamageOf(source.main, true);
    source.ScaleDamage(stat);
}

void AttackDps(const StatSource& source, CardStat& stat) {
    // There is no split by area here, so one stat covers both kinds of skill.
    if (source.main.skill) stat.float_value = DamagePerSecond(*source.main.skill);
    source.ScaleDamage(stat);
}

float TowerFactor(const StatSource& source) {
    // Area skills give 0, and so does a table without a "sidetower" row: a missing row does not
    // mean full damage. Both tower stats then become 0.
    if (!source.main.skill || source.main.area) return 0;
    return ModifierFor(source.main.skill->targetModifier, "sidetower").value_or(0);
}

void AttackDpsTower(const StatSource& source, CardStat& stat) {
    AttackDps(source, stat);
    stat.float_value *= TowerFactor(source);
}

void AttackDamageTower(const StatSource& source, CardStat& stat) {
    // The factor is applied before ShowJumps, so the jumps shrink with it: 200 damage with a
    // factor of 0.35 gives 70, and a jump with a mofifier of 0.5 below it gives 35.
    stat.float_value = DamageOf(source.main, false) * TowerFactor(source);
    source.ScaleDamage(stat);
    ShowJumps(source, stat);
}

void AttackRange(const StatSource& source, CardStat& stat) {
    const GMatchSkill* skill = source.main.skill;
    // The smaller distance limits the attack: a viewDistance of 5.5 and a maxUseRange of 7 give
    // 5.5. A skill with damage below 1 leaves the value as it was.
    if (skill && skill->damage >= 1) stat.float_value = std::min(source.object->viewDistance, skill->maxUseRange);
    stat.format = "{0:#.#}";
}

void AttackSpeed(const StatSource& source, CardStat& stat) {
    const GMatchSkill* skill = source.main.skill;
    // The units are those of DamagePerSecond, but a cooldown of 0 does not switch to salveInterval
    // here; only a second salve does.
    if (skill && skill->damage >= 1)
        stat.float_value = (skill->salves > 1 ? static_cast<float>(skill->salveInterval)
                                              : skill->bulletOffset * 1000 + static_cast<float>(skill->coolDown)) /
                           1000;
    stat.format = "{0:0.#}s";
}

void ShowTargets(const SkillEntity& skill, CardStat& stat) {
    if (!skill.skill) return;
    stat.float_value = static_cast<float>(skill.skill->gMatchTargetTable.size());
    stat.string_value = GetTarget(skill.skill->gMatchTargetTable);
}

void Targets(const StatSource& source, CardStat& stat) {
    ShowTargets(source.main, stat);
}

void DeathTargets(const StatSource& source, CardStat& stat) {
    ShowTargets(SkillEntity(source.object->deathEffect), stat);
    // Drops the row count that ShowTargets stored, so that only the text id in string_value
    // remains.
    stat.float_value = 0;
}

SkillEntity UsageEffect(const StatSource& source) {
    // Falls back to NoEntity, so that callers need no test of their own for a missing main skill.
    return SkillEntity(source.main.skill ? source.main.skill->usageEffect : NoEntity);
}

void UsageEffectTargets(const StatSource& source, CardStat& stat) {
    ShowTargets(UsageEffect(source), stat);
}

void UsageEffectAreaDamage(const StatSource& source, CardStat& stat) {
    stat.float_value = DamageOf(UsageEffect(source), true);
    source.ScaleDamage(stat);
}

void UsageEffectAttackDamage(const StatSource& source, CardStat& stat) {
    stat.float_value = DamageOf(UsageEffect(source), false);
    source.ScaleDamage(stat);
}

void WarmupEffectDamage(const StatSource& source, CardStat& stat) {
    const SkillEntity warmup(source.main.skill ? source.main.skill->warumupEffect : NoEntity);
    // The damage counts with or without an area. The jumps added below start from this value but
    // use the chain of the main skill.
    if (warmup.skill) stat.float_value = static_cast<float>(warmup.skill->damage);
    source.ScaleDamage(stat);
    ShowJumps(source, stat);
}

float DeathDamageOf(const GMatchObj& object) {
    const SkillEntity death(object.deathEffect);
    // Damage of 1 counts as none: 1 gives 0, while 2 gives 2.
    return death.skill && death.skill->damage >= 2 ? static_cast<float>(death.skill->damage) : 0;
}

void DeathDamage(const StatSource& source, CardStat& stat) {
    stat.float_value = DeathDamageOf(*source.object);
    source.ScaleDamage(stat);
}

void DeathRadius(const StatSource& source, CardStat& stat) {
    if (const SkillEntity death(source.object->deathEffect); death.area) stat.float_value = death.area->radii;
}

void DeathObjectDeathDamage(const StatSource& source, CardStat& stat) {
    // The bonuses belong to the card, but damage and growth belong to the object left behind.
    // ScaleDamage would read the rows of source.object, so the row is looked up in `left` instead.
    stat.masteryBonuses = source.Bonuses(Attributes::MainDamage);
    const auto* left = GetComponent<GMatchObj>(GetDeathObject(*source.object));
    if (!left) return;
    stat.float_value = DeathDamageOf(*left);
    const auto row =
        std::ranges::find(left->gMatchObjAttributes, Attributes::MainDamage, &GMatchObjAttribute::attribute);
    if (row == left->gMatchObjAttributes.end()) return;
    stat.baseMulti = row->modificator;
    stat.absolute = row->absolute;
}

void DeploySpeed(const StatSource& source, CardStat& stat) {
    stat.float_value = source.object->spawnLockTime;
    stat.format = "{0:0.#}s";
}

void Duration(const StatSource& source, CardStat& stat) {
    stat.float_value = source.object->maxLifeTime;
    source.Scale(stat, Attributes::LifeTime);
    stat.format = "{0:0.#}s";
}

void EnergyGeneration(const StatSource& source, CardStat& stat) {
    // A negative tick becomes 0, and without an energy cost the value stays as it was.
    if (source.object->energyCosts > 0) stat.float_value = std::max(source.object->energyCostTick, 0.0f);
    stat.format = "{0:#.#}s";
}

// The damage of a beam that grows, from its first value to the last.
void LaserDamage(const StatSource& source, CardStat& stat) {
    source.ScaleDamage(stat);
    if (!source.main.skill) return;
    // The first change of MainDamage that has ticks ends the search. If there is none, neither end
    // of the range is written.
    for (const BuffObj& row : source.object->Buffs) {
        const auto* buff = GetComponent<GMatchAttributesBuff>(GetBuff(row));
        if (!buff) continue;
        for (const GMatchBuffAttribute& change : buff->gMatchBuffAttributes) {
            if (change.attribute != Attributes::MainDamage || change.gMatchBuffTicks.empty()) continue;
            // The last tick sets the upper end, by the larger of its two factors: damage 40 with a
            // multiplier of 0 and a finalmul of 8 gives 40 to 320.
            const GMatchBuffTick& last = change.gMatchBuffTicks.back();
            stat.float_value = static_cast<float>(source.main.skill->damage);
            stat.max_value = std::max(last.multiplier, last.finalmul) * stat.float_value;
            return;
        }
    }
}

void MovementSpeed(const StatSource& source, CardStat& stat) {
    // Needs a card with GMatchMobile, as `mobile` is read without a test. Upper bounds are
    // exclusive: 799 is superslow, 800 is slow and 3500 is superfast.
    const int speed = source.mobile->speed;
    stat.string_value = speed < 800    ? "speed_superslow"
                        : speed < 1500 ? "speed_slow"
                        : speed < 2500 ? "speed_normal"
                        : speed < 3500 ? "speed_fast"
                                       : "speed_superfast";
}

// Ids in the same row share one function. Functions here read source.object without a null test,
// so the table fits only cards whose matchObj has a GMatchObj.
constexpr StatDefinition fighterStats[] = {
    {{"LifePoint"}, LifePoint},
    {{"AttackDamage", "GhostDamage", "VoltDamage", "ImpactDamage"}, AttackDamage, ShownWhen::AboveOne},
    {{"AttackAreaDamage"}, AttackAreaDamage},
    {{"AttackDPS"}, AttackDps},
    {{"AttackDPSTower"}, AttackDpsTower},
    {{"AttackDamageTower"}, AttackDamageTower, ShownWhen::AboveOne},
    {{"AttackRange"}, AttackRange},
    {{"AttackSpeed"}, AttackSpeed},
    {{"Targets"}, Targets},
    {{"DeathTargets"}, DeathTargets},
    {{"UsageEffectTargets"}, UsageEffectTargets},
    {{"UsageEffectAreaDamage"}, UsageEffectAreaDamage, ShownWhen::AboveOne},
    {{"UsageEffectAttackDamage"}, UsageEffectAttackDamage, ShownWhen::AboveOne},
    {{"WarmupEffectDamage"}, WarmupEffectDamage, ShownWhen::AboveOne},
    {{"DeathDamage"}, DeathDamage},
    {{"DeathRadius"}, DeathRadius},
    {{"DeathObjectDeathDamage"}, DeathObjectDeathDamage},
    {{"DeploySpeed"}, DeploySpeed},
    {{"Duration"}, Duration},
    {{"EnergyGeneration"}, EnergyGeneration},
    {{"LaserDamage"}, LaserDamage},
};
constexpr StatDefinition mobileStats[] = {{{"MovementSpeed"}, MovementSpeed}};

}  // namespace

// The array has static storage, so the span stays valid for the whole run.
std::span<const StatDefinition> FighterStats() {
    return fighterStats;
}
std::span<const StatDefinition> MobileStats() {
    return mobileStats;
}

}  // namespace Korrund
