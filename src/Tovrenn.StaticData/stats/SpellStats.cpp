// Statistics of spells, and of how cards are deployed.

#include <algorithm>

#include "Tovrenn.StaticData/Deployments.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/stats/StatSource.h"

namespace Korrund {
namespace {

// Growth comes from the rows of the skill itself, not from an object as in StatSource::Scale.
// Without a Damage row the stat keeps the growth it had. The effect must have a skill, which is
// not tested here.
void ShowSpellDamage(const StatSource& source, CardStat& stat, float factor) {
    const GMatchSkill& skill = *source.effect.skill;
    stat.float_value = factor * static_cast<float>(skill.damage);
    stat.format = "{0:0.}";
    const auto& rows = skill.gMatchSkillAttributes;
    const auto row = std::ranges::find(rows, SkillAttribute::Damage, &GMatchSkillAttribute::attribute);
    if (row == rows.end()) return;
    stat.baseMulti = row->modificator;
    stat.absolute = row->absolute;
}

void ShowDamageAgainst(const StatSource& source, CardStat& stat, std::string_view tag) {
    // A tag without a row gives a factor of 0, so the stat shows 0 and not the full damage. With
    // 300 damage and a modifier of 0.3 it shows 90.
    ShowSpellDamage(source, stat, ModifierFor(source.effect.skill->targetModifier, tag).value_or(0));
}

void SpellDamage(const StatSource& source, CardStat& stat) {
    ShowSpellDamage(source, stat, 1);
}
void SpellDamageBuilding(const StatSource& source, CardStat& stat) {
    // The tag is passed on exactly as written, capital letter included, so it has to match the
    // spelling in the table.
    ShowDamageAgainst(source, stat, "Building");
}
void SpellDamageHero(const StatSource& source, CardStat& stat) {
    ShowDamageAgainst(source, stat, "titan");
}
void SpellDamageTower(const StatSource& source, CardStat& stat) {
    ShowDamageAgainst(source, stat, "sidetower");
}

void SpellRadius(const StatSource& source, CardStat& stat) {
    // The radius needs only the area component; without one, just the format is set.
    if (source.effect.area) stat.float_value = source.effect.area->radii;
    stat.format = "{0:0.#}";
}

void SpellBuff(const StatSource& source, CardStat& stat) {
    // The stat itself shows how long the buff lasts, and the changes it makes become the lines
    // below.
    source.ShowBuff(stat, source.effect.skill->damageBuff);
}

void ShowDuration(const StatSource& source, CardStat& stat, bool ofHeroes) {
    // Set before the lookup, so a spell without a buff gets the format too.
    stat.format = "{0:0.##}s";
    const auto* buff = StaticDataManager::GetEntityComponent<GMatchBuff>(source.effect.skill->damageBuff);
    if (!buff) return;
    // Heroes can have a shorter or longer effect. Without a "titan" row the factor is 0, and so is
    // the duration.
    const float factor = ofHeroes ? ModifierFor(buff->durationModifier, "titan").value_or(0) : 1;
    stat.float_value = buff->lifeTime * factor;
    // The first LifeTime row counts here, while ExtractBuff keeps the last.
    const auto row = std::ranges::find(buff->levelModifier, BuffAttribute::LifeTime, &LevelModifier::attribute);
    if (row == buff->levelModifier.end()) return;
    stat.baseMulti = row->modificator;
    // The absolute part takes the same factor as the duration, and baseMulti is passed on
    // unchanged: a lifetime of 4 with a factor of 0.5 gives 2, and an absolute of 0.2 gives 0.1.
    stat.absolute = row->absolute * factor;
}

void EffectDuration(const StatSource& source, CardStat& stat) {
    ShowDuration(source, stat, false);
}
void EffectDurationHeroes(const StatSource& source, CardStat& stat) {
    ShowDuration(source, stat, true);
}

void SpellImpactObject(const StatSource& source, CardStat& stat) {
    source.ShowImpact(stat, *source.effect.skill);
}

void SpellImpactObjectCount(const StatSource& source, CardStat& stat) {
    const GMatchSkill& skill = *source.effect.skill;
    // A count is shown only if the object exists; otherwise the value stays as it was.
    if (StaticDataManager::GetEntity(skill.impactObj)) stat.float_value = static_cast<float>(skill.impactObjCount);
    stat.format = "x{0}";
}

void LineDeploymentNumPoints(const StatSource& source, CardStat& stat) {
    // The deployBehaviour decides which count applies: this one needs a single line, the next one
    // several areas. With another behaviour the value is left alone.
    if (const auto* line = StaticDataManager::GetEntityComponent<GMatchDeploySingleLine>(source.card.deployBehaviour))
        stat.float_value = static_cast<float>(line->numPoints);
}

void MultiDeploymentNumPoints(const StatSource& source, CardStat& stat) {
    if (const auto* areas = StaticDataManager::GetEntityComponent<GMatchDeployMultiArea>(source.card.deployBehaviour))
        stat.float_value = static_cast<float>(areas->offsets.size());
}

void ObjectCount(const StatSource& source, CardStat& stat) {
    stat.float_value = static_cast<float>(source.card.objectCount);
}

// All functions here except SpellRadius read source.effect.skill without a test, so the table fits
// only cards whose matchEffect has a GMatchSkill.
constexpr StatDefinition spellStats[] = {
    {{"SpellDamage"}, SpellDamage},
    {{"SpellDamageBuilding"}, SpellDamageBuilding},
    {{"SpellDamageHero"}, SpellDamageHero},
    {{"SpellDamageTower"}, SpellDamageTower},
    {{"SpellRadius"}, SpellRadius},
    {{"SpellBuff"}, SpellBuff},
    {{"EffectDuration"}, EffectDuration},
    {{"EffectDurationHeroes"}, EffectDurationHeroes},
    {{"SpellImpactObject"}, SpellImpactObject, ShownWhen::ItSays},
    {{"SpellImpactObjectCount"}, SpellImpactObjectCount, ShownWhen::AboveOne},
};
// These functions read only source.card, so they work for a card with or without an object or
// effect.
constexpr StatDefinition deploymentStats[] = {
    {{"LineDeploymentNumPoints", "LineDeploymentUnitCount"}, LineDeploymentNumPoints, ShownWhen::AboveOne},
    {{"MultiDeploymentNumPoints"}, MultiDeploymentNumPoints, ShownWhen::AboveOne},
    {{"ObjectCount"}, ObjectCount, ShownWhen::AboveOne},
};

}  // namespace

std::span<const StatDefinition> SpellStats() {
    return spellStats;
}
std::span<const StatDefinition> DeploymentStats() {
    return deploymentStats;
}

}  // namespace Korrund
