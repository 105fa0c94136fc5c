// Adding entities to a match and removing them.

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "Tovrenn.FakeMatch/ActiveBuff.h"
#include "Tovrenn.FakeMatch/EntityMachine.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.FakeMatch/Levels.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/LevelScaling.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"
#include "base/Rounding.h"

namespace Korrund {
namespace {

// Compares without regard to case. The characters pass through unsigned char, because tolower is
// undefined for negative values other than EOF.
bool SameText(std::string_view a, std::string_view b) {
    return std::ranges::equal(
        a, b, {}, [](unsigned char c) { return std::tolower(c); }, [](unsigned char c) { return std::tolower(c); });
}

}  // namespace

MatchEntityData FakeMatch::GetMatchEntityData(const GMatchEntity& entity, EntityId staticId, float levelModifier,
                                              std::uint32_t level) {
    MatchEntityData data;
    data.assetId = entity.sceneAssetId;
    data.staticId = staticId;
    // Numbers start at 1 and run on through Clear, so entities made before and after it do not
    // share one.
    data.objectId = static_cast<std::uint64_t>(++objectIdCounter_);
    data.viewVolume = entity.viewVolume;
    data.lifeTime = matchTime();
    data.maxLifeTime = GetModifiedValue(entity, Attributes::LifeTime, levelModifier, level, entity.maxLifeTime);
    // ignoreSpawnLockTime drops the deployTime along with the lock; otherwise a lock of 1 and a
    // deployTime of 0.5 give 1.5.
    data.spawnLockTime = ignoreSpawnLockTime ? 0 : entity.spawnLockTime + entity.deployTime;
    data.level = level;
    data.targetable = entity.targetable;
    data.levelModifier = levelModifier;
    data.FillFromStaticData();
    return data;
}

MatchEntityAttributes FakeMatch::GetMatchEntityAttr(const GMatchEntity& entity, EntityId staticId, float levelModifier,
                                                    std::uint32_t level) {
    const auto modified = [&](Attributes attribute, float value) {
        return GetModifiedValue(entity, attribute, levelModifier, level, value);
    };
    MatchEntityAttributes attr;
    attr.maxhealth = attr.health = RoundToInt(modified(Attributes::LifePoint, static_cast<float>(entity.health)));
    attr.viewDist = entity.viewDistance;
    attr.targetable = true;
    if (const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(entity.skillSlotMain)) {
        // Static data holds thousandths: a coolDown of 1500 becomes 1.5. Without a main skill
        // these four fields keep their defaults.
        attr.cooldown = static_cast<float>(skill->coolDown) / 1000;
        attr.damage = RoundToInt(modified(Attributes::MainDamage, static_cast<float>(skill->damage)));
        attr.minSkillRange = skill->minUseRange;
        attr.maxSkillRange = skill->maxUseRange;
    }
    if (const auto* mobile = StaticDataManager::GetEntityComponent<GMatchMobile>(staticId))
        attr.speed = modified(Attributes::Speed, static_cast<float>(mobile->speed) / 1000);
    return attr;
}

// Makes the entity and its machine but leaves it off the field: until Spawn it is in neither
// entities_ nor a collision solver, so target searches pass it by. Null means that the match has
// ended or staticId has no GMatchEntity.
MatchEntity* FakeMatch::CreateEntity(EntityId staticId, MatchPlayer& owner, float levelModifier, std::uint32_t level,
                                     EntityId skinId, Vec2 pos) {
    const Entity* entity = StaticDataManager::GetEntity(staticId);
    const auto* object = GetComponent<GMatchEntity>(entity);
    if (!object || !game_) return nullptr;

    MatchEntityData data = GetMatchEntityData(*object, staticId, levelModifier, level);
    data.playerId = owner.data.owner;
    data.skinId = skinId;
    std::optional<MatchTitanAttributes> titan;
    if (GetComponent<GMatchTitan>(entity)) titan.emplace();

    const auto unit = std::make_shared<MatchEntity>();
    // placed first, because listeners read its position when it is announced
    unit->SetTransform(pos, {0, owner.data.teamId ? 1.0f : -1.0f}, false);
    unit->Setup(*game_, entityCount++, std::move(data), GetMatchEntityAttr(*object, staticId, levelModifier, level),
                titan);
    machinesMap_.emplace(unit.get(), std::make_unique<EntityMachine>(*unit, *this));
    return unit.get();
}

MatchEntity* FakeMatch::CreateEntity(std::string_view assetId, MatchPlayer& owner) {
    // Left unset, because the lookup writes it in every case, with 0 for no skin.
    EntityId skinId;
    const EntityId staticId = GetMatchEntityForAssetId(assetId, skinId);
    return CreateEntity(staticId, owner, 0.1f, 0, skinId);
}

void FakeMatch::Spawn(MatchEntity& unit) {
    EntityMachine* machine = Machine(unit);
    // A second call for a unit on the field ends here, which keeps it from entering the lists and
    // the solver twice.
    if (!machine || std::ranges::find(entities_, &unit) != entities_.end()) return;
    machines_.Add(machine);
    entities_.push_back(&unit);
    if (CollisionSolver* solver = GetSolverForEntity(unit)) solver->AddEntity(unit);
    machine->Spawn();
    // Sent last, so listeners can already give the unit orders and find it in entities().
    onEntitySpawn(unit);
}

MatchEntity* FakeMatch::CreateAndSpawnEntity(EntityId staticId, Vec2 pos, float levelModifier, std::uint32_t level,
                                             MatchPlayer& owner, EntityId skinId) {
    MatchEntity* unit = CreateEntity(staticId, owner, levelModifier, level, skinId, pos);
    if (!unit) {
        LOG_ERROR("Failed to create entity for staticId: " + std::to_string(staticId));
        return nullptr;
    }
    // Reads the position given to CreateEntity. The cells are taken before Spawn, so the grid
    // already shows the building when its machine and the listeners are called. The machine
    // exists, as CreateEntity has just made it.
    TakeCells(*Machine(*unit));
    unit->SetTransform(pos, unit->dir, true);
    Spawn(*unit);
    return unit;
}

MatchEntity* FakeMatch::CreateAndSpawnEntity(std::string_view assetId, Vec2 pos, float levelModifier,
                                             std::uint32_t level, MatchPlayer& owner) {
    EntityId skinId;
    const EntityId staticId = GetMatchEntityForAssetId(assetId, skinId);
    return staticId == NoEntity ? nullptr : CreateAndSpawnEntity(staticId, pos, levelModifier, level, owner, skinId);
}

// A building on occupied cells takes none.
void FakeMatch::TakeCells(EntityMachine& machine) {
    const auto* building = StaticDataManager::GetEntityComponent<GMatchStatic>(machine.entity.data.staticId);
    if (!worldGrid || !building) return;
    const float half = building->spawnBlockVol;
    // The cell comes from the corner at pos plus half on both axes, and the side is rounded up to
    // whole cells: a spawnBlockVol of 1.25 is 2.5 wide and takes 3 by 3.
    const WorldGrid::Cell cell = worldGrid->GetGridPos(machine.entity.pos + Vec2{half, half});
    const int side = static_cast<int>(std::ceil(2 * half));
    // footprint is set only on success, so LeaveCells does not free cells that this building never
    // got.
    if (worldGrid->RegisterElement(cell.row, cell.col, side, side)) machine.footprint = {cell, side};
    // The turned copy may no longer match the grid; TurnedGrid makes a new one when it is next
    // asked.
    turnedGrid_.reset();
}

void FakeMatch::LeaveCells(EntityMachine& machine) {
    if (!worldGrid || !machine.footprint) return;
    const auto [cell, side] = *machine.footprint;
    worldGrid->UnregisterElement(cell.row, cell.col, side, side);
    turnedGrid_.reset();
}

const WorldGrid& FakeMatch::TurnedGrid() {
    // Needs a worldGrid. The returned reference holds only until a building takes or leaves cells.
    if (!turnedGrid_) turnedGrid_ = std::make_unique<WorldGrid>(worldGrid->Turned());
    return *turnedGrid_;
}

void FakeMatch::RemoveEntity(MatchEntity& entity) {
    entity.Discard();
    if (const auto found = machinesMap_.find(&entity); found != machinesMap_.end()) {
        EntityMachine& machine = *found->second;
        LeaveCells(machine);
        machines_.Remove(&machine);
        // Moved out before the erase, which would otherwise destroy a machine whose Update may be
        // running.
        removed_.push_back(std::move(found->second));
        machinesMap_.erase(found);
    }
    // Keeps the order of the rest, on which GetClosest relies to prefer the oldest.
    std::erase(entities_, &entity);
    if (CollisionSolver* solver = GetSolverForEntity(entity)) solver->RemoveEntity(entity);
    onEntityRemoved(entity);
}

// Ground and air units have solvers of their own, so neither solver pushes one kind away from the
// other; supports and totems get none and take no part.
CollisionSolver* FakeMatch::GetSolverForEntity(const MatchEntity& entity) {
    switch (entity.data.type) {
        case TargetType::Support:
        case TargetType::Totem:
            return nullptr;
        case TargetType::Aircraft:
            return &airUnitsSolver_;
        default:
            return &groundUnitsSolver_;
    }
}

EntityId FakeMatch::GetMatchEntityForAssetId(std::string_view assetId, EntityId& skinId) {
    // Stays 0 if an entity carries the name itself; skins are searched only after that. The value
    // counts only when the result is not NoEntity, because a skin whose card is not found leaves
    // its id here.
    skinId = 0;
    for (const Entity* entity : StaticDataManager::GetEntitiesPerTypes(
             {EntityType::MatchFactory, EntityType::MatchMobile, EntityType::MatchTower, EntityType::MatchSupport,
              EntityType::MatchEntity, EntityType::MatchConsumable, EntityType::MatchTitan, EntityType::MatchStatic}))
        if (const auto* object = GetComponent<GMatchEntity>(entity); object && SameText(object->sceneAssetId, assetId))
            return entity->id;

    for (const Entity* entity :
         StaticDataManager::GetEntitiesPerTypes({EntityType::MatchSkin, EntityType::TowerSkin})) {
        const auto* item = GetComponent<GItem>(entity);
        if (!item || !SameText(item->assetId, assetId)) continue;
        skinId = entity->id;
        if (item->Rtti == static_cast<std::int32_t>(EntityType::TowerSkin)) return StaticDataManager::SideTower(0);
        const auto* skin = GetComponent<GMatchSkin>(entity);
        const auto* cardSkin = GetComponent<GCardSkin>(entity);
        if (!skin || !cardSkin || !SameText(skin->assetId, assetId)) continue;
        // Leads from the skin to its card and on to the entity that the card puts on the field. If
        // the card is not found, the search goes on with the next skin.
        if (const auto* card = StaticDataManager::GetEntityComponent<GCard>(cardSkin->card)) return card->matchObj;
    }
    return NoEntity;
}

}  // namespace Korrund
