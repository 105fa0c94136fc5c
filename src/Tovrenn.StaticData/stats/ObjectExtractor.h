#pragma once

#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"
#include "Tovrenn.StaticData/stats/CardStat.h"

// Statistics of what a card brings along. All but the first two also change `base`, the line that they stand below.

namespace Korrund {

struct CardDescription;
struct GCard;
struct GMatchAura;
struct GMatchChainSkill;
struct GMatchSkill;
struct GMatchTargetTable;

// Key in table "stat" of whom a skill may hit: "target_ground", say.
std::string GetTarget(std::span<const GMatchTargetTable> table);

// One line for each attribute that the buff changes and `names` asks for.
std::vector<CardStat> GetBuffParameters(const Entity& buff, std::span<const std::string> names);

// With `showDuration` the line itself tells how long the buff lasts. With `allowMerge` it takes over what the buff does
// when that is one number, and nothing is returned.
std::vector<CardStat> ExtractBuff(CardStat& base, const Entity& buff, const CardDescription* description,
                                  bool showDuration, bool allowMerge);
std::vector<CardStat> ExtractAura(CardStat& base, const GMatchAura& aura, const CardDescription* description);
std::vector<CardStat> ExtractChainSkill(CardStat& base, const GMatchChainSkill& skill,
                                        const std::vector<CardStat::HeroMasteryBonus>& damageBonuses);
std::vector<CardStat> ExtractSkill(CardStat& base, const GMatchSkill& skill, bool area);
std::vector<CardStat> ExtractUnit(CardStat& base, EntityId unit, const CardDescription* description,
                                  const GCard& masterCard);

}  // namespace Korrund
