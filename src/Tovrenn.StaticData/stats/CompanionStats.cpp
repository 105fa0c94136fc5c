// Statistics of units, buffs and auras that a fighter brings along.

#include <algorithm>
#include <cmath>

#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "Tovrenn.StaticData/stats/StatSource.h"

namespace Korrund {
namespace {

// Empty unless the spawner's flag is set, so that ShowUnit can tell "no override" from a rarity of
// 0.
std::optional<int> RarityOf(const auto& spawner) {
    return spawner.spawnObjOverideRarity ? std::optional(spawner.spawnObjRarity) : std::nullopt;
}

// If the id leads to no skill, the line stays as it was.
void ShowSkillBuff(const StatSource& source, CardStat& stat, EntityId skill) {
    if (const SkillEntity found(skill); found.skill) source.ShowBuff(stat, found.skill->damageBuff);
}

void WarmupEffectDamageBuff(const StatSource& source, CardStat& stat) {
    if (source.main.skill) ShowSkillBuff(source, stat, source.main.skill->warumupEffect);
}
// Like the other functions in companionStats, this reads source.object without a test. They are
// registered with a condition that lets them run only for a source that has an object.
void DamageBuff(const StatSource& source, CardStat& stat) {
    ShowSkillBuff(source, stat, source.object->skillSlotMain);
}
void DeathBuff(const StatSource& source, CardStat& stat) {
    ShowSkillBuff(source, stat, source.object->deathEffect);
}

// A count of 3 is shown as "x3". A count of 1 is hidden by AboveOne, as the unit has a line of its
// own.
void DeathObjectCount(const StatSource& source, CardStat& stat) {
    stat.float_value = static_cast<float>(source.object->deathObjCount);
    stat.format = "x{0}";
}

void DeathObject(const StatSource& source, CardStat& stat) {
    stat.float_value = static_cast<float>(source.object->deathObjLevelOffset);
    source.ShowUnit(stat, source.object->deathObj, source.object->deathObjLevelOffset);
}

void DropBuffDeathCount(const StatSource& source, CardStat& stat) {
    const GMatchDropBuff* drop = GetDropBuff(*source.object);
    // The count is taken only if there is a unit to go with it. Otherwise the value stays 0 and
    // AboveOne hides the line.
    if (drop && GetDeathObj(*drop)) stat.float_value = static_cast<float>(drop->deathObjCount);
    stat.format = "x{0}";
}

void DropBuffDeathUnit(const StatSource& source, CardStat& stat) {
    if (const GMatchDropBuff* drop = GetDropBuff(*source.object)) source.ShowUnit(stat, drop->deathObj, 0);
}

void DropBuffSpawnCount(const StatSource& source, CardStat& stat) {
    const GMatchDropBuff* drop = GetDropBuff(*source.object);
    if (drop && GetSpawnObj(*drop)) stat.float_value = static_cast<float>(drop->spawnCount);
    stat.format = "x{0}";
}

void DropBuffSpawnUnit(const StatSource& source, CardStat& stat) {
    // The offset and the rarity both come from the drop, so without one nothing is filled in.
    const GMatchDropBuff* drop = GetDropBuff(*source.object);
    if (!drop) return;
    stat.float_value = static_cast<float>(drop->spawnObjLvlOffset);
    source.ShowUnit(stat, drop->spawnObj, drop->spawnObjLvlOffset, RarityOf(*drop));
}

void ImpactObject(const StatSource& source, CardStat& stat) {
    if (source.main.skill) source.ShowImpact(stat, *source.main.skill);
}

// The line's own number comes from the attribute SecondDamage, and the details of the second skill
// go below it. Scale runs first, so that ExtractSkill is handed a line that is already scaled.
void SecondarySkill(const StatSource& source, CardStat& stat) {
    source.Scale(stat, Attributes::SecondDamage);
    if (const SkillEntity second(source.object->skillSlotSecond); second.skill)
        stat.substats = ExtractSkill(stat, *second.skill, second.area);
}

void Aura(const StatSource& source, CardStat& stat) {
    source.Scale(stat, Attributes::Aura);
    // The line shows the aura's name, so the relative growth that Scale may have set is taken away
    // again.
    stat.baseMulti = 0;
    const GMatchAura* aura = GetAura(*source.object);
    if (!aura) return;
    stat.string_value = aura->assetId;
    if (aura->Buffs.empty()) return;
    // With buffs, the line takes its title and picture from the aura's asset id instead of the
    // name in the description. An aura without buffs keeps that name, which GetStat has put in.
    stat.statId = aura->assetId;
    stat.substats = ExtractAura(stat, *aura, source.nested);
}

// An index past the end of the aura's buffs is allowed: the line then gets no text and no
// substats. AuraSecondBuff depends on this for auras with a single buff.
void ShowAuraBuff(const StatSource& source, CardStat& stat, std::size_t index) {
    source.Scale(stat, Attributes::Aura);
    const GMatchAura* aura = GetAura(*source.object);
    const Entity* buff = aura && index < aura->Buffs.size() ? GetBuff(aura->Buffs[index]) : nullptr;
    if (!buff) return;
    if (const auto* component = GetComponent<GMatchBuff>(buff)) stat.string_value = component->assetId;
    stat.substats = ExtractBuff(stat, *buff, source.nested, false, true);
}

void AuraBuff(const StatSource& source, CardStat& stat) {
    ShowAuraBuff(source, stat, 0);
}
void AuraSecondBuff(const StatSource& source, CardStat& stat) {
    ShowAuraBuff(source, stat, 1);
}

void AuraRadius(const StatSource& source, CardStat& stat) {
    if (const GMatchAura* aura = GetAura(*source.object)) stat.float_value = aura->useRange;
}

// The total change of a unit that stays in the aura until its carrier's lifetime ends.
float TotalOf(const GMatchBuffAttribute& change, float lifeTime) {
    float elapsed = 0;
    float total = 0;
    // The ticks are played through once, and again for as long as the change is looped and the
    // lifetime limits it. With one looped tick of 1 s and -50 and a lifetime of 3.5 s, the ticks
    // at 1, 2 and 3 s count and the one at 4 s ends the loop: the result is 150. Without a
    // lifetime there is just one round.
    do {
        const float before = elapsed;
        for (const GMatchBuffTick& tick : change.gMatchBuffTicks) {
            elapsed += tick.time;
            // A tick that ends exactly with the lifetime still counts. The sign is dropped, so
            // that damage and healing both show as positive numbers.
            if (lifeTime > 0 && elapsed > lifeTime) return std::abs(total);
            total += static_cast<float>(tick.value);
        }
        if (elapsed <= before) break;  // a tick without duration would repeat for ever
    } while (change.looped && lifeTime > 0);
    return std::abs(total);
}

const GMatchBuff* FirstAuraBuff(const StatSource& source) {
    const GMatchAura* aura = GetAura(*source.object);
    return aura && !aura->Buffs.empty() ? GetComponent<GMatchBuff>(GetBuff(aura->Buffs[0])) : nullptr;
}

// The growth is put together from two places: the object's row for Aura and the level modifiers of
// the buff. The row is assigned and the modifiers are added, so this order matters: 0.1 from the
// row and 0.05 from the buff make 0.15, while the other way round the buff's share would be lost.
// The mastery bonuses are those of the main damage.
void AuraTotalEffect(const StatSource& source, CardStat& stat) {
    stat.masteryBonuses = source.Bonuses(Attributes::MainDamage);
    source.Scale(stat, Attributes::Aura);
    for (const GMatchObjAttribute& row : source.object->gMatchObjAttributes)
        // the last row counts, unlike elsewhere
        if (row.attribute == Attributes::Aura) stat.baseMulti = row.modificator;
    const GMatchBuff* buff = FirstAuraBuff(source);
    if (!buff) return;
    for (const LevelModifier& row : buff->levelModifier) stat.baseMulti += row.modificator;
    // Only the first attribute change of the first buff is summed up. For a buff of another class,
    // the value from Scale remains.
    const auto* changes = dynamic_cast<const GMatchAttributesBuff*>(buff);
    if (changes && !changes->gMatchBuffAttributes.empty())
        stat.float_value = TotalOf(changes->gMatchBuffAttributes[0], source.object->maxLifeTime);
}

void AuraTotalEffectTower(const StatSource& source, CardStat& stat) {
    AuraTotalEffect(source, stat);
    if (const GMatchBuff* buff = FirstAuraBuff(source))
        stat.float_value *= ModifierFor(buff->targetModifier, "Building").value_or(1);
}

// The extra damage of a charge, and the name of its effect on the target.
void ChargeBuff(const StatSource& source, CardStat& stat) {
    // Each of these descriptions names one statistic, to pick just that one out of a buff.
    static const CardDescription damage{.stats = {"MainDamage"}};
    static const CardDescription speed{.stats = {"Speed"}};
    // A space is not empty, so the NotZero test in GetStat counts it as something to show, though
    // nothing can be seen.
    stat.string_value = " ";
    stat.format = "{0:0.##}s";
    const auto* charge = GetComponent<GMatchChargeBuff>(GetChargeBuff(*source.object));
    if (!charge) return;
    // Both places are made at once, because `hit` below is a reference into this vector and would
    // dangle if it grew later. The first is for the buff on the charging unit, the second for the
    // one on the target. A place whose buff is missing stays hidden.
    stat.substats.resize(2);
    if (const Entity* buff = StaticDataManager::GetEntity(charge->skillBuff))
        ExtractBuff(stat.substats[0], *buff, &damage, false, true);
    if (const Entity* buff = StaticDataManager::GetEntity(charge->targetBuff)) {
        CardStat& hit = stat.substats[1];
        ExtractBuff(hit, *buff, &speed, true, false);
        // Of the effect on the target only the name matters, so the value and the format from
        // ExtractBuff are wiped, and isValid is set to show the line without a number.
        hit.string_value = " ";
        hit.float_value = 0;
        hit.format.clear();
        hit.isValid = true;
    }
}

void SpawnCount(const StatSource& source, CardStat& stat) {
    stat.float_value = static_cast<float>(source.factory->spawnCount);
}

void SpawnCountTotal(const StatSource& source, CardStat& stat) {
    const GMatchFactory& factory = *source.factory;
    // Guards the division. The value stays 0, which AboveOne hides.
    if (factory.spawnTick <= 0) return;
    // The 1 is the spawn at spawnStart itself. With a lifetime of 30, a start of 1 and a tick of
    // 7, 29 / 7 rounds down to 4, which makes 5 spawns; with 3 units each, the total is 15.
    const int times = static_cast<int>(std::floor((factory.maxLifeTime - factory.spawnStart) / factory.spawnTick)) + 1;
    stat.float_value = static_cast<float>(factory.spawnCount * times);
}

void SpawnTick(const StatSource& source, CardStat& stat) {
    stat.float_value = source.factory->spawnTick;
    stat.format = "{0:#.#}s";
}

void SpawnUnit(const StatSource& source, CardStat& stat) {
    const GMatchFactory& factory = *source.factory;
    stat.float_value = static_cast<float>(factory.spawnCount);
    source.ShowUnit(stat, factory.spawnObj, factory.spawnObjLvlOffset, RarityOf(factory));
    // Comes after ShowUnit to have the last word: a factory that spawns nothing shows no unit.
    // ItSays in the table keeps GetStat from changing this.
    stat.isValid = factory.spawnCount > 0;
}

// Connects the names that a description may use with their functions. Where several names share a
// function, the value is the same, but GetStat stores the name used as statId, so each has its own
// title and picture. ItSays belongs to functions whose isValid must not be derived from the
// number, such as a level offset, where 0 is an ordinary value.
constexpr StatDefinition companionStats[] = {
    {{"WarmupEffectDamageBuff"}, WarmupEffectDamageBuff},
    {{"DamageBuff"}, DamageBuff},
    {{"DeathBuff"}, DeathBuff},
    {{"DeathObjectCount"}, DeathObjectCount, ShownWhen::AboveOne},
    {{"DeathObject"}, DeathObject, ShownWhen::ItSays},
    {{"DropBuffDeathCount"}, DropBuffDeathCount, ShownWhen::AboveOne},
    {{"DropBuffDeathUnit"}, DropBuffDeathUnit, ShownWhen::ItSays},
    {{"DropBuffSpawnCount"}, DropBuffSpawnCount, ShownWhen::AboveOne},
    {{"DropBuffSpawnUnit"}, DropBuffSpawnUnit, ShownWhen::ItSays},
    {{"ImpactObject"}, ImpactObject, ShownWhen::ItSays},
    {{"SecondarySkill"}, SecondarySkill},
    {{"Aura"}, Aura},
    {{"AuraBuff"}, AuraBuff},
    {{"AuraSecondBuff"}, AuraSecondBuff},
    {{"AuraRadius"}, AuraRadius},
    {{"AuraTotalEffect", "AuraTotalEffectPoison", "AuraTotalEffectHeal"}, AuraTotalEffect},
    {{"AuraTotalEffectTower"}, AuraTotalEffectTower},
    {{"ChargeBuff"}, ChargeBuff},
};
// Kept apart from companionStats because these need source.factory, and the condition is set for a
// whole list.
constexpr StatDefinition factoryStats[] = {
    {{"SpawnCount"}, SpawnCount, ShownWhen::AboveOne},
    {{"SpawnCountTotal"}, SpawnCountTotal, ShownWhen::AboveOne},
    {{"SpawnTick"}, SpawnTick},
    {{"SpawnUnit"}, SpawnUnit, ShownWhen::ItSays},
};

}  // namespace

std::span<const StatDefinition> CompanionStats() {
    return companionStats;
}
std::span<const StatDefinition> FactoryStats() {
    return factoryStats;
}

}  // namespace Korrund
