#pragma once

#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"
#include "Tovrenn.StaticData/stats/CardStat.h"

// Statistics of the units and buffs that a card brings along. All but the first two functions also change `base`, the
// line above them.

namespace Korrund {

struct CardDescription;
struct GCard;
struct GMatchAura;
struct GMatchChainSkill;
struct GMatchSkill;
struct GMatchTargetTable;

// Text id in table "stat" for the targets of a skill, such as "target_ground".
std::string GetTarget(std::span<const GMatchTargetTable> table);

// One line for each attribute that the buff changes and that `names` contains.
std::vector<CardStat> GetBuffParameters(const Entity& buff, std::span<const std::string> names);

// With `showDuration`, `base` shows how long the buff lasts. With `allowMerge`, a buff with a single value is shown in
// `base` itself, and nothing is returned.
std::vector<CardStat> ExtractBuff(CardStat& base, const Entity& buff, const CardDescription* description,
                                  bool showDuration, bool allowMerge);
std::vector<CardStat> ExtractAura(CardStat& base, const GMatchAura& aura, const CardDescription* description);
std::vector<CardStat> ExtractChainSkill(CardStat& base, const GMatchChainSkill& skill,
                                        const std::vector<CardStat::HeroMasteryBonus>& damageBonuses);
std::vector<CardStat> ExtractSkill(CardStat& base, const GMatchSkill& skill, bool area);
std::vector<CardStat> ExtractUnit(CardStat& base, EntityId unit, const CardDescription* description,
                                  const GCard& masterCard);

}  // namespace Korrund
