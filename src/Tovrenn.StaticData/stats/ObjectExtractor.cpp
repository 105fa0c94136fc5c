/*
 * Builds the lines that appear below a stat for what a card brings along: buffs, auras, chain
 * jumps, further skills and whole units. The Extract functions fill in the parent line and return
 * its child lines, which belong in the parent's substats. A buff value starts as a stored tick,
 * gets its sign and unit in ShownChange, then its format while the sign is still there, and only
 * then becomes a rate per second. Units take another path: they go back through the card
 * statistics as a temporary card of their own. No state is kept between calls.
 */
#include "Tovrenn.StaticData/stats/ObjectExtractor.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "Tovrenn.StaticData/stats/CardStatsExtractorFactory.h"

namespace Korrund {
namespace {

CardStat Line(std::string id, float value, std::string format) {
    CardStat stat;
    stat.statId = std::move(id);
    stat.float_value = value;
    stat.format = std::move(format);
    stat.isValid = true;
    return stat;
}

std::string AttributeName(Attributes attribute) {
    const std::string_view name = EnumName(attribute);
    // An attribute without a name goes by its number, so a description can still list it, for
    // example as "57".
    return name.empty() ? std::to_string(static_cast<int>(attribute)) : std::string(name);
}

bool IsInterval(Attributes attribute) {
    return attribute == Attributes::MainCooldown || attribute == Attributes::SecondCooldown ||
           attribute == Attributes::SalveInterval;
}

// The change of an attribute as it is displayed. A shorter interval is shown as higher speed.
float ShownChange(const GMatchBuffAttribute& change) {
    // Needs at least one tick; GetBuffParameters skips changes without any.
    const GMatchBuffTick& tick = change.gMatchBuffTicks.front();
    const float value = static_cast<float>(tick.value);
    float base = tick.finalmul * value;
    // In relative mode the first nonzero field wins: a fixed value, then multiplier, then
    // finalmul.
    if (change.relativeMode) base = tick.value ? value : tick.multiplier != 0 ? tick.multiplier : tick.finalmul;
    if (IsInterval(change.attribute)) {
        // Speed is the inverse of the interval. A relative multiplier of 0.25 makes the interval
        // 1.25 times as long, so 1 / 1.25 - 1 gives -20 percent. A multiplier of -1 divides by
        // zero, and ParameterOf turns that result into 0.
        if (tick.multiplier != 0) return (1 / (base + 1) - 1) * 100;
        return change.relativeMode ? (1 / base - 1) * 100 : base;
    }
    if (!change.relativeMode || tick.value) return base;
    // multiplier is already a change, while finalmul is a whole factor: 0.3 and 1.3 both give 30.
    return (tick.multiplier != 0 ? base : base - 1) * 100;
}

std::string FormatOfChange(const GMatchBuffAttribute& change, float shown) {
    if (!change.gMatchBuffTicks.front().value) return shown >= 0 ? "+{0:0.}%" : "{0:0.}%";
    if (!change.relativeMode) return "{0:0.}";
    // Only the plus sign has to be added, since a negative number prints its own minus.
    if (shown >= 0) return "+{0:0.}";
    // loss of health is stored as a positive number
    return change.attribute == Attributes::Health ? "-{0:0.}" : "{0:0.}";
}

CardStat ParameterOf(const GMatchBuff& buff, const GMatchBuffAttribute& change) {
    float shown = ShownChange(change);
    if (!std::isfinite(shown)) shown = 0;
    // The format has to be chosen before health loses its sign below. A relative health value of
    // -120 with a time of 0.5 gets the "-" format, becomes -240 per second and is stored as 240.
    CardStat stat = Line(AttributeName(change.attribute), 0, FormatOfChange(change, shown));
    // converts to a value for each second
    if (const float time = change.gMatchBuffTicks.front().time; time > 0) shown /= time;
    stat.float_value = change.attribute == Attributes::Health ? std::abs(shown) : shown;
    // A later matching row replaces an earlier one. Growth of the lifetime counts only for a buff
    // with several ticks.
    for (const LevelModifier& row : buff.levelModifier)
        if (row.attribute == BuffAttribute::Value ||
            (row.attribute == BuffAttribute::LifeTime && change.gMatchBuffTicks.size() > 1)) {
            stat.absolute = row.absolute;
            stat.baseMulti = row.modificator;
        }
    return stat;
}

// True when all lines have the same value, so that one can stand for them.
bool CanMergeParameters(std::span<const CardStat> parameters) {
    // Each line is compared with the first, not with its neighbour: 10, 10.4 and 9.7 can merge.
    // The format must match too, so that a percentage never stands for a plain number. An empty
    // list fails, which lets ExtractBuff read the first element.
    return !parameters.empty() && std::ranges::all_of(parameters, [&](const CardStat& one) {
        return std::abs(one.float_value - parameters[0].float_value) <= 0.5f && one.format == parameters[0].format;
    });
}

}  // namespace

std::string GetTarget(std::span<const GMatchTargetTable> table) {
    const auto has = [&](TargetType type) { return std::ranges::count(table, type, &GMatchTargetTable::type) > 0; };
    // The order sets the priority: a table with mobile and building targets gives "target_ground",
    // and buildings are named only without mobile or aircraft targets. An empty table ends at
    // "Unknow".
    if (has(TargetType::Mobile)) return has(TargetType::Aircraft) ? "target_airground" : "target_ground";
    if (has(TargetType::Aircraft)) return "target_air";
    if (has(TargetType::Building)) return "target_building";
    if (has(TargetType::Titan)) return "target_hero";
    return "Unknow";
}

std::vector<CardStat> GetBuffParameters(const Entity& buff, std::span<const std::string> names) {
    std::vector<CardStat> parameters;
    const auto* changes = GetComponent<GMatchAttributesBuff>(&buff);
    if (!changes) return parameters;
    // Lines follow the order of the buff, not that of `names`.
    for (const GMatchBuffAttribute& change : changes->gMatchBuffAttributes)
        if (!change.gMatchBuffTicks.empty() && std::ranges::count(names, AttributeName(change.attribute)))
            parameters.push_back(ParameterOf(*changes, change));
    return parameters;
}

std::vector<CardStat> ExtractBuff(CardStat& base, const Entity& buff, const CardDescription* description,
                                  bool showDuration, bool allowMerge) {
    const auto* component = GetComponent<GMatchBuff>(&buff);
    // The entity name stands in for a missing or empty assetId, so text ids can still be formed.
    const std::string name = component && !component->assetId.empty() ? component->assetId : buff.name;
    base.substatName = name + "_name";
    base.statId = name;
    if (showDuration && component) {
        base.string_value.clear();
        base.float_value = component->lifeTime;
        base.format = "{0:0.##}s";
        base.isValid = true;
        for (const LevelModifier& row : component->levelModifier)
            if (row.attribute == BuffAttribute::LifeTime) {
                base.absolute = row.absolute;
                base.baseMulti = row.modificator;
            }
    }
    if (!description) return {};
    std::vector<CardStat> parameters = GetBuffParameters(buff, description->stats);
    // Merging would overwrite the duration that `base` already holds, so `showDuration` rules it
    // out.
    if (showDuration || !allowMerge || !CanMergeParameters(parameters)) return parameters;
    const CardStat& one = parameters[0];
    base.float_value = one.float_value;
    base.absolute = one.absolute;
    base.baseMulti = one.baseMulti;
    base.format = one.format;
    base.string_value.clear();
    base.isValid = true;
    return {};
}

std::vector<CardStat> ExtractAura(CardStat& base, const GMatchAura& aura, const CardDescription* description) {
    base.substatName = aura.assetId + "_name";
    std::vector<CardStat> stats;
    for (const BuffObj& row : aura.Buffs)
        if (const Entity* buff = GetBuff(row)) {
            // The reference into the vector holds only until the next line is added, so the buff
            // is finished within this step.
            CardStat& stat = stats.emplace_back();
            stat.substats = ExtractBuff(stat, *buff, description, false, true);
        }
    stats.push_back(Line("AuraRadius", aura.useRange, "{0:0.}"));
    return stats;
}

std::vector<CardStat> ExtractChainSkill(CardStat& base, const GMatchChainSkill& skill,
                                        const std::vector<CardStat::HeroMasteryBonus>& damageBonuses) {
    base.substatName = "ChainDamage_name";
    // With one row there is only the first hit, which `base` already shows.
    if (skill.gMatchChainTable.size() < 2) return {};
    std::vector<CardStat> stats;
    for (const GMatchChainTable& row : skill.gMatchChainTable) {
        // The id is formed before the line is added, so numbering starts at Chain0. A base of 100
        // with mofifiers 1, 0.5 and 0.25 gives 100, 50 and 25.
        CardStat& stat = stats.emplace_back(
            Line("Chain" + std::to_string(stats.size()), base.float_value * row.mofifier, base.format));
        stat.baseMulti = base.baseMulti;
        stat.masteryBonuses = damageBonuses;
    }
    stats.push_back(Line("ChainRadius", skill.radii, "{0:#.#}"));
    return stats;
}

std::vector<CardStat> ExtractSkill(CardStat& base, const GMatchSkill& skill, bool area) {
    const float damage = static_cast<float>(skill.damage);
    // Milliseconds become seconds: 90 damage with a coolDown of 1500 gives 1.5 s and 60 per
    // second. A coolDown of 0 gives 0 per second.
    const float seconds = static_cast<float>(skill.coolDown) / 1000;
    base.substatName = "SecondarySkill_name";
    base.string_value.clear();
    base.float_value = damage;
    std::vector<CardStat> stats = {
        Line(area ? "AttackAreaDamage" : "AttackDamage", damage, "{0:0.}"),
        Line("AttackDPS", seconds > 0 ? damage / seconds : 0, "{0:0.}"),
        Line("AttackSpeed", seconds, "{0:#.#}s"),
        Line("AttackRange", skill.maxUseRange, "{0:0.#}"),
        Line("Targets", 0, "{0}"),
    };
    // Relies on damage being the first line and targets the last. The caller must have set the
    // growth in `base` before.
    stats.front().baseMulti = base.baseMulti;
    stats.back().string_value = GetTarget(skill.gMatchTargetTable);
    return stats;
}

std::vector<CardStat> ExtractUnit(CardStat& base, EntityId unit, const CardDescription* description,
                                  const GCard& masterCard) {
    const auto* entity = StaticDataManager::GetEntityComponent<GMatchEntity>(unit);
    base.substatName = (entity ? entity->sceneAssetId : "") + "_name";
    // Only the unit is set in this card. The master card goes along so that mastery bonuses can
    // come from the card that brings the unit.
    GCard card;
    card.matchObj = unit;
    return CardStatsExtractorFactory::GetStats(card, description, &masterCard);
}

}  // namespace Korrund
