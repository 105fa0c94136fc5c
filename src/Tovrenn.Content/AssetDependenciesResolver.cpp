/*
 * Works out which assets a match object, card, map or event needs, and how many of each. A query
 * gives its first ids to a fresh Collector, which looks up their components in StaticDataManager
 * and follows the references between objects, skills and buffs depth first, multiplying counts on
 * the way. Assets go into found in the order of the walk and without merging, so one asset can
 * turn up several times. An id without the expected component adds nothing. The bundle queries
 * turn the same results into paths.
 */
#include "Tovrenn.Content/AssetDependenciesResolver.h"

#include <algorithm>

#include "Tovrenn.Match/model/MatchMap.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Deployments.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

using EAssetType = AssetDependency::EAssetType;

// Follows the references of objects, skills and buffs.
class Collector {
public:
    void AddObject(EntityId id, int count) { Follow(id, count, &Collector::FollowObject); }
    void AddSkill(EntityId id, int count) { Follow(id, count, &Collector::FollowSkill); }
    void AddBuff(EntityId id, int count) { Follow(id, count, &Collector::FollowBuff); }
    void Add(EntityId id, const std::string& assetId, EAssetType type, int count) {
        // Entities without an asset of their own are left out, though the walk goes on through
        // their references.
        if (!assetId.empty()) found.push_back({id, assetId, type, count});
    }

    std::vector<AssetDependency> found;

private:
    // Stops at ids that are being followed already, because damaged data may contain circles.
    void Follow(EntityId id, int count, void (Collector::*follow)(EntityId, int)) {
        // way_ holds the path from the start to here and not all ids seen: a buff reached through
        // two skills is listed twice, while 7 -> 8 -> 7 ends at the second 7. Objects, skills and
        // buffs share this one path.
        if (std::ranges::count(way_, id)) return;
        way_.push_back(id);
        (this->*follow)(id, count);
        // Taken off again so that a later branch can reach the same id.
        way_.pop_back();
    }
    void AddBuffs(const std::vector<BuffObj>& buffs, int count) {
        for (const BuffObj& row : buffs) AddBuff(row.Buff, count);
    }

    void FollowObject(EntityId id, int count) {
        const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(id);
        if (!object) return;
        AddBuffs(object->Buffs, count);
        if (const GMatchAura* aura = GetAura(*object)) AddBuffs(aura->Buffs, count);
        AddSkill(object->deathEffect, count * object->deathObjCount);
        AddSkill(object->skillSlotMain, count);
        AddSkill(object->skillSlotSecond, count);
        // Counts multiply along the way: 3 objects that each leave 2 others behind need 6 of
        // those, and if each of the 6 leaves 2 more, 12 of the next.
        AddObject(object->deathObj, count * object->deathObjCount);
        // A match object of another kind adds no asset itself, only what it refers to.
        if (const auto* entity = dynamic_cast<const GMatchEntity*>(object)) {
            // Comes after the walk through buffs, aura, skills and death object, so in found the
            // unit stands behind their assets.
            Add(id, entity->sceneAssetId, EAssetType::Unit, count);
            AddBuff(entity->idleBuff, count);
            AddBuff(entity->attackBuff, count);
        }
        if (const auto* factory = dynamic_cast<const GMatchFactory*>(object))
            AddObject(factory->spawnObj, count * factory->spawnCount);
        if (const auto* consumable = dynamic_cast<const GMatchConsumable*>(object)) AddBuff(consumable->buff, count);
    }

    void FollowSkill(EntityId id, int count) {
        const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(id);
        if (!skill) return;
        Add(id, skill->sceneAssetId, EAssetType::Skill, count);
        AddBuff(skill->damageBuff, count);
        AddBuff(skill->usageBuff, count);
        AddSkill(skill->usageEffect, count);
        AddSkill(skill->warumupEffect, count);
        // Only the impact objects are multiplied; the buffs and effects of a skill keep its count.
        AddObject(skill->impactObj, count * skill->impactObjCount);
    }

    // A buff can have several components. The first one names its asset.
    void FollowBuff(EntityId id, int count) {
        const auto* buff = StaticDataManager::GetEntityComponent<GMatchBuff>(id);
        if (!buff) return;
        Add(id, buff->assetId, EAssetType::Buff, count);
        // The tests for further components don't exclude each other, so one buff can add dropped
        // objects, state buffs and charge buffs.
        if (const auto* drop = StaticDataManager::GetEntityComponent<GMatchDropBuff>(id)) {
            AddObject(drop->deathObj, count * drop->deathObjCount);
            AddObject(drop->spawnObj, count * drop->spawnCount);
        }
        if (const auto* state = StaticDataManager::GetEntityComponent<GMatchStateBuff>(id)) {
            for (const EntityId next : {state->minHealthBuff, state->objAttackBuff, state->objMoveBuff,
                                        state->objSpeedBuff, state->skillEndBuff, state->skillStartBuff})
                AddBuff(next, count);
            AddSkill(state->deathEffect, count);
        }
        if (const auto* charge = StaticDataManager::GetEntityComponent<GMatchChargeBuff>(id))
            for (const EntityId next : {charge->skillBuff, charge->targetBuff, charge->moveBuff}) AddBuff(next, count);
    }

    std::vector<EntityId> way_;
};

// The entities that stand on the map from the start. A damaged file is used as far as it can be read.
std::vector<MatchMap::Standing> EntitiesOf(EntityId mapId) {
    const auto* map = StaticDataManager::GetEntityComponent<GMatchMap>(mapId);
    // Without a map component or a file, read stays empty: the map then has no entities, and
    // nothing is logged here.
    const auto text = map ? StaticDataManager::LoadJsonFileFromDll(map->jsonFile) : std::nullopt;
    MatchMap read;
    if (text) try {
            ReadJson(*text, read);
        } catch (const Error& error) {
            DebugLogger::LogException(Error(map->jsonFile + ": " + error.what()));
        }
    return read.Entities;
}

std::vector<std::string> PathsOf(const std::vector<AssetDependency>& dependencies) {
    // Keeps the order and the repetitions of the dependencies, so a caller that wants each bundle
    // once has to remove the duplicates.
    std::vector<std::string> paths;
    for (const AssetDependency& dependency : dependencies) paths.push_back(dependency.GetBundlePath());
    return paths;
}

}  // namespace

std::vector<AssetDependency> AssetDependenciesResolver::GetMatchObjAssetDepedencies(EntityId matchObjId, int count) {
    Collector collector;
    collector.AddObject(matchObjId, count);
    return collector.found;
}

std::vector<AssetDependency> AssetDependenciesResolver::GetCardAssetDependencies(EntityId cardId) {
    Collector collector;
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(cardId);
    if (!card) return {};
    // The object is counted objectCount times, but the effect of the card once, whatever that
    // number is.
    collector.AddObject(card->matchObj, card->objectCount);
    collector.AddSkill(card->matchEffect, 1);
    if (const auto* deployment = StaticDataManager::GetEntityComponent<GMatchDeployBehaviour>(card->deployBehaviour))
        collector.found.push_back({card->deployBehaviour, deployment->sceneAssetId, EAssetType::Deployment, 1});
    return collector.found;
}

std::vector<AssetDependency> AssetDependenciesResolver::GetMatchMapAssetDependencies(EntityId mapId) {
    // One entry per id, in the order of first appearance: standing ids 7, 9, 7 give (7, 2) and (9,
    // 1). The walk below then runs once for each id with its full number, instead of once for each
    // thing on the map.
    std::vector<std::pair<EntityId, int>> counts;
    for (const MatchMap::Standing& standing : EntitiesOf(mapId)) {
        const auto known = std::ranges::find(counts, standing.Id, &std::pair<EntityId, int>::first);
        if (known == counts.end())
            counts.emplace_back(standing.Id, 1);
        else
            known->second++;
    }
    Collector collector;
    for (const auto& [id, count] : counts) collector.AddObject(id, count);
    return collector.found;
}

std::vector<AssetDependency> AssetDependenciesResolver::GetEventAssetDependencies(EntityId eventId) {
    Collector collector;
    const auto* event = StaticDataManager::GetEntityComponent<GEvent>(eventId);
    if (!event) return {};
    collector.AddObject(event->towerA, 1);
    collector.AddObject(event->towerB, 1);
    // Only actions whose behaviour spawns units matter here. Each unit in the list counts 1, so an
    // entity listed three times is followed three times and its asset gets three entries of 1, not
    // one of 3.
    for (const EventAction& action : event->actions)
        if (const auto* spawn = StaticDataManager::GetEntityComponent<GMatchActionSpawnUnit>(action.behaviour))
            for (const GMatchActionSpawnUnit::Unit& unit : spawn->units) collector.AddObject(unit.entity, 1);
    return collector.found;
}

std::vector<std::string> AssetDependenciesResolver::GetMatchObjDependantBundles(EntityId matchObjId) {
    // The result holds paths and no counts, so 1 will do.
    return PathsOf(GetMatchObjAssetDepedencies(matchObjId, 1));
}

std::vector<std::string> AssetDependenciesResolver::GetCardDependantBundles(EntityId cardId) {
    return PathsOf(GetCardAssetDependencies(cardId));
}

}  // namespace Korrund
