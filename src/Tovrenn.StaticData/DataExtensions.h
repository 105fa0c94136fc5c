#pragma once

#include <span>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"
#include "Tovrenn.StaticData/Enums.h"

// Follow the references of a component. Null where the id refers to nothing.

namespace Korrund {

struct BuffObj;
struct GCard;
struct GMatchAura;
struct GMatchDropBuff;
struct GMatchFactory;
struct GMatchObj;
struct GMatchSkill;
struct GMatchTargetTable;
struct LeagueObj;

const Entity* GetSpawnObj(const GMatchFactory& factory);
const Entity* GetSpawnObj(const GMatchDropBuff& buff);
const Entity* GetDeathObj(const GMatchDropBuff& buff);
const Entity* GetDeathObject(const GMatchObj& object);
const Entity* GetDeathEffect(const GMatchObj& object);
const Entity* GetSkillSlotMain(const GMatchObj& object);
const Entity* GetSkillSlotSecond(const GMatchObj& object);
const Entity* GetDamageBuff(const GMatchSkill& skill);
const Entity* GetUsageBuff(const GMatchSkill& skill);
const Entity* GetUsageEffect(const GMatchSkill& skill);
const Entity* GetBuff(const BuffObj& buff);
const Entity* GetLeague(const LeagueObj& league);
const Entity* GetMatchObj(const GCard& card);
const Entity* GetMatchEffect(const GCard& card);
const GMatchAura* GetAura(const GMatchObj& object);

const GMatchDropBuff* GetDropBuff(const GMatchObj& object);  // the first of its buffs that drops objects
const Entity* GetChargeBuff(const GMatchObj& object);        // the first of its buffs that is a charge

RarityMode GetRarity(const GCard& card);
CardType GetDisplayType(const GCard& card);
TargetType GetCardTargetType(const GCard& card);  // the target type that the card's object is for others

// The target types that an object or a card may hit, with repetitions.
std::vector<TargetType> GetTargets(const GMatchObj& object);
std::vector<TargetType> GetTargetsType(const GCard& card);
std::vector<TargetType> ExtractTargetTypes(std::span<const GMatchTargetTable> table);

}  // namespace Korrund
