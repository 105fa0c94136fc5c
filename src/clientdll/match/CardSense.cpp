#include "clientdll/match/CardSense.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

float WorthOf(const GMatchObj& object) {
    const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(object.skillSlotMain);
    if (!skill) return 0;
    const float salves = static_cast<float>(std::max(skill->salves, 1));
    const float seconds = static_cast<float>(std::max(skill->coolDown, 100)) / 1000;
    const float harm = static_cast<float>(skill->damage) * salves / seconds;
    // A single walker of n energy has life x damage per second of 6,900 n².
    return std::sqrt(static_cast<float>(object.health) * harm / 6900);
}

CardSense::CardSense(const GCard& card)
    : cost(static_cast<float>(card.commandPoints)), count(std::max(card.objectCount, 1)) {
    if (const Entity* effect = GetMatchEffect(card)) {
        use = Use::Strike;
        hitsMany = hitsAir = true;
        if (const auto* skill = GetComponent<GMatchSkill>(effect)) {
            damage = static_cast<float>(skill->damage);
            holds = IsSet(skill->damageBuff);
        }
        if (const auto* area = GetComponent<GMatchAreaSkill>(effect)) radius = area->radii;
        return;
    }
    const Entity* entity = GetMatchObj(card);
    const auto* object = GetComponent<GMatchObj>(entity);
    if (!object) return;
    const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(object->skillSlotMain);
    const GMatchAura* aura = GetAura(*object);
    if (object->energyCostTick > 0)
        use = Use::Energy;
    else if (GetComponent<GMatchConsumable>(entity) || (!skill && aura && !aura->enemyTeam))
        use = Use::Help;
    else if (!skill && aura)
        use = Use::Hex;
    else if (GetComponent<GMatchStatic>(entity))
        use = Use::Building;
    radius = aura ? aura->useRange : 2.5f;
    worth = std::max(WorthOf(*object) * std::sqrt(static_cast<float>(count * (count + 1)) / 2), cost / 2);
    if (GetComponent<GMatchFactory>(entity)) worth = cost;  // by those whom it sends out
    if (!skill) return;
    range = skill->maxUseRange;
    hitsAir = std::ranges::count(skill->gMatchTargetTable, TargetType::Aircraft, &GMatchTargetTable::type) > 0;
    hitsMany = StaticDataManager::GetEntityComponent<GMatchAreaSkill>(object->skillSlotMain) != nullptr;
}

}  // namespace Korrund
