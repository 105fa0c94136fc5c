#include "clientdll/match/CardSense.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Deployments.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

float WorthOf(const GMatchObj& object) {
    const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(object.skillSlotMain);
    if (!skill) return 0;
    const float salves = static_cast<float>(std::max(skill->salves, 1));
    const float seconds =
        (static_cast<float>(std::max(skill->coolDown, 100)) + (salves - 1) * static_cast<float>(skill->salveInterval)) /
        1000;
    const float harm = static_cast<float>(skill->damage) * salves / seconds;
    // For a single walking unit of n energy, life × damage per second is 6,900 n².
    return std::sqrt(static_cast<float>(object.health) * harm / 6900);
}

namespace {

bool HasHealing(const GMatchAura& aura) {
    return std::ranges::any_of(aura.Buffs, [](const BuffObj& row) {
        const auto* buff = StaticDataManager::GetEntityComponent<GMatchAttributesBuff>(row.Buff);
        return buff &&
               std::ranges::count(buff->gMatchBuffAttributes, Attributes::Health, &GMatchBuffAttribute::attribute);
    });
}

}  // namespace

CardSense::CardSense(const GCard& card)
    : cost(static_cast<float>(card.commandPoints)), count(std::max(card.objectCount, 1)) {
    if (const Entity* effect = GetMatchEffect(card)) {
        use = Use::Strike;
        hitsMany = hitsAir = true;
        if (const auto* skill = GetComponent<GMatchSkill>(effect)) {
            damage = static_cast<float>(skill->damage);
            hold = IsSet(skill->damageBuff) ? 0.4f : 0;
        }
        if (const auto* area = GetComponent<GMatchAreaSkill>(effect)) radius = area->radii;
        // Several areas lie side by side, and a unit stands in about half of them.
        if (const auto* areas = StaticDataManager::GetEntityComponent<GMatchDeployMultiArea>(card.deployBehaviour)) {
            radius *= 2;
            damage *= static_cast<float>(areas->offsets.size()) / 2;
        }
        return;
    }
    if (const auto* line = StaticDataManager::GetEntityComponent<GMatchDeploySingleLine>(card.deployBehaviour))
        count = std::max(line->numPoints, 1);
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
    heals = use == Use::Help && (!aura || HasHealing(*aura));
    if (use == Use::Hex) hold = 0.35f;
    if (use == Use::Help && aura && aura->Buffs.size() > static_cast<std::size_t>(heals)) hold = 0.12f;
    worth = std::max(WorthOf(*object) * std::sqrt(static_cast<float>(count * (count + 1)) / 2), cost / 2);
    // the worth of a factory is that of its units, which is about its cost
    if (GetComponent<GMatchFactory>(entity)) worth = cost;
    if (!skill) return;
    range = skill->maxUseRange;
    const auto* mobile = GetComponent<GMatchMobile>(entity);
    if (mobile && mobile->speed == 0) {
        // it damages its surroundings while it exists
        use = Use::Strike;
        radius = range * 0.8f;
        damage = static_cast<float>(skill->damage * std::max(skill->salves, 1)) * object->maxLifeTime * 400 /
                 static_cast<float>(std::max(skill->coolDown, 100));
    }
    hitsAir = std::ranges::count(skill->gMatchTargetTable, TargetType::Aircraft, &GMatchTargetTable::type) > 0;
    hitsMany = StaticDataManager::GetEntityComponent<GMatchAreaSkill>(object->skillSlotMain) != nullptr;
}

}  // namespace Korrund
