/*
 * Drives a match in fixed ticks, passes orders to the machine behind each entity and picks
 * targets. Update and Step advance the clock through Tick, which runs the game, the machines,
 * skills, buffs and delayed spawns in that order; both finish with SolveCollisions, which also
 * destroys the machines of removed entities. Orders look up the machine in machinesMap_ and do
 * nothing when there is none. Target searches walk entities_, the units on the field, whose order
 * decides ties. When the game ends, Clear empties these lists and game_ becomes null, after which
 * no more ticks run.
 */
#include "Tovrenn.FakeMatch/FakeMatch.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "Tovrenn.FakeMatch/ActiveBuff.h"
#include "Tovrenn.FakeMatch/EntityMachine.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

constexpr float Pond = 2;  // half its height; beyond it begins a team's own half

// Not an owner: the offline constructor sets it, and the destructor resets it only if no newer
// offline match has replaced it.
FakeMatch* latestOffline = nullptr;

void AddPlayer(MatchGame& game, std::uint64_t id, const char* name, bool isHuman) {
    MatchPlayerData data;
    data.name = name;
    data.owner = id;
    data.teamId = static_cast<std::uint32_t>(id);
    data.isHuman = isHuman;
    std::make_shared<MatchPlayer>()->Setup(game, id, std::move(data));
}

}  // namespace

FakeMatch::FakeMatch(MatchGame& game) : game_(&game) {
    tickData.deltaTime = TICK_TIME;
    // The null pointer stops the loop in Update, makes PlayCard and CreateEntity return nothing
    // and keeps the destructor from freeing a match that has already ended.
    gameEnds_ = game.onEnd.Connect([this] {
        Clear();
        game_ = nullptr;
    });
}

FakeMatch::FakeMatch(bool playable, bool ignoreTypes, bool ignoreSpawnLock, bool pathFinding)
    : FakeMatch(MatchGame::CreateMatchInstance({})) {
    ignoreTargetType = ignoreTypes;
    ignoreSpawnLockTime = ignoreSpawnLock;
    pathFindingEnabled = pathFinding;
    AddPlayer(*game_, 0, "Player", playable);
    AddPlayer(*game_, 1, "AI", false);
    isOffline_ = true;
    latestOffline = this;
}

FakeMatch::~FakeMatch() {
    Clear();
    if (latestOffline == this) latestOffline = nullptr;
    if (isOffline_ && game_) MatchGame::FreeInstance();
}

FakeMatch* FakeMatch::Instance() {
    return latestOffline;
}

MatchPlayer& FakeMatch::Side(bool enemy) const {
    return *game_->GetPlayers().at(enemy);
}

// --- time

void FakeMatch::Update(float deltaTime) {
    // elapsedTime_ is the time asked for, matchTime() the time simulated, and a rest below one
    // tick carries over. From 0, a deltaTime of 0.1 runs two ticks up to about 0.083 and leaves
    // about 0.017 for the next call. game_ is tested before every tick, because a tick may end the
    // match.
    elapsedTime_ += deltaTime;
    while (game_ && elapsedTime_ - matchTime() >= TICK_TIME) Tick();
    SolveCollisions();
}

void FakeMatch::Step() {
    if (game_) Tick();
    // Without this the clock would run ahead of elapsedTime_, and the next Update would hold back
    // a tick to make up for it. A remainder from earlier updates is dropped.
    elapsedTime_ = matchTime();
    SolveCollisions();
}

void FakeMatch::SolveCollisions() {
    groundUnitsSolver_.SolveCollisions(worldGrid.get());
    airUnitsSolver_.SolveCollisions(worldGrid.get());
    removed_.clear();
}

void FakeMatch::Tick() {
    tickData.mainTime += static_cast<double>(TICK_TIME);
    game_->Tick(tickData);
    machines_.EachFromLast([](EntityMachine* machine) { machine->Update(TICK_TIME); });
    UpdateSkills();
    activeBuffs_.EachFromLast([](const std::shared_ptr<ActiveBuff>& buff) { buff->Update(); });
    UpdateSpawns();
}

void FakeMatch::Clear() {
    StopAllUnits();
    while (!entities_.empty()) {
        MatchEntity& entity = *entities_.back();
        entity.HideScene(false);
        RemoveEntity(entity);
    }
    // What remains are machines of entities that were created but never spawned. They are parked
    // instead of destroyed, as a machine that is still running may have led here.
    for (auto& [entity, machine] : machinesMap_) removed_.push_back(std::move(machine));
    machinesMap_.clear();
    machines_.Clear();
    activeSkills_.clear();
    activeSpawns_.clear();
    deployments_.clear();
    activeBuffs_.Clear();
    countingBuffs_.Clear();
}

// --- orders

EntityMachine* FakeMatch::Machine(const MatchEntity& entity) const {
    // Only the address is used. Entities have a machine from CreateEntity on, so orders also reach
    // units that are not yet on the field; after RemoveEntity the result is null.
    const auto found = machinesMap_.find(&entity);
    return found == machinesMap_.end() ? nullptr : found->second.get();
}

void FakeMatch::Move(MatchEntity& unit, Vec2 targetPos, bool pathfindingEnabled) {
    if (EntityMachine* machine = Machine(unit)) machine->MoveTo(targetPos, pathfindingEnabled);
}

void FakeMatch::Move(MatchEntity& unit, MatchEntity& targetEntity, bool pathfindingEnabled) {
    if (EntityMachine* machine = Machine(unit)) machine->MoveTo(targetEntity, pathfindingEnabled);
}

void FakeMatch::Attack(MatchEntity& unit, MatchEntity& target, int skillSlot) {
    if (EntityMachine* machine = Machine(unit)) machine->Attack(target, skillSlot);
}

void FakeMatch::Stop(MatchEntity& unit) {
    if (EntityMachine* machine = Machine(unit)) machine->Stop();
}

void FakeMatch::StopAttack(MatchEntity& unit) {
    if (EntityMachine* machine = Machine(unit)) machine->StopAttack();
}

void FakeMatch::Kill(MatchEntity& unit) {
    if (EntityMachine* machine = Machine(unit)) machine->Die();
}

void FakeMatch::SetAutoAttack(MatchEntity& unit, bool state) {
    if (EntityMachine* machine = Machine(unit)) machine->AutoAttack = state;
}

void FakeMatch::SetSeekTarget(MatchEntity& unit, bool state) {
    if (EntityMachine* machine = Machine(unit)) machine->SeekTarget = state;
}

bool FakeMatch::IsAttacking(const MatchEntity& unit) const {
    const EntityMachine* machine = Machine(unit);
    return machine && machine->IsAttacking();
}

bool FakeMatch::IsMoving(const MatchEntity& unit) const {
    return Machine(unit) && !unit.MainTarget();
}

bool FakeMatch::IsChasing(const MatchEntity& unit) const {
    const EntityMachine* machine = Machine(unit);
    return machine && unit.MainTarget() && machine->IsChasing();
}

void FakeMatch::StopAllUnits() {
    machines_.EachInOrder([](EntityMachine* machine) {
        machine->StopAttack();
        machine->Stop();
    });
}

Subscription FakeMatch::ListenEntityActions(MatchEntity& unit, std::function<void(Actions)> callback) {
    EntityMachine* machine = Machine(unit);
    return machine ? machine->onAction.Connect(std::move(callback)) : Subscription();
}

// --- targets

Vec2 FakeMatch::WayTo(const MatchEntity& target, const MatchEntity& entity, bool isSeen) const {
    Vec2 way = target.pos - entity.pos;
    if (entity.titanAttr || entity.attr.speed <= 0) return way;
    // Sign that makes y positive on the entity's own side.
    const float own = entity.player->data.teamId ? -1.0f : 1.0f;
    // Take a team 0 unit at (0, 10) and both factors at 3. A seen foe at (2, 1) counts as (6, -9),
    // but one at (2, 5) has come into the unit's own half and stays (2, -5). An unseen foe at (2,
    // 12) is behind the unit and becomes (6, 6).
    const bool defends = isSeen && target.pos.y * own > Pond, isBehind = !isSeen && way.y * own > 0;
    if (!defends) way.x *= isSeen ? sideways : sidewaysUnseen;
    if (isBehind) way.y *= sidewaysUnseen;
    return way;
}

template <class Way>
MatchEntity* FakeMatch::GetClosest(std::uint32_t excludeTeam, TargetTypes validTypes, const MatchEntity* excludeTarget,
                                   const Way& wayTo) const {
    MatchEntity* closest = nullptr;
    float closestDistance = std::numeric_limits<float>::max();
    for (MatchEntity* entity : entities_) {
        const Vec2 way = wayTo(*entity);
        const float distance = way.x * way.x + way.y * way.y;
        // The distance test comes first and spares the other checks for entities further away.
        // Equal distance is rejected too, so the earliest in entities_ keeps its place. Squared
        // lengths sort the same way as lengths and need no root. ignoreTargetType lifts the type
        // check only.
        if (distance >= closestDistance || entity == excludeTarget || entity->player->data.teamId == excludeTeam ||
            !entity->attr.targetable || entity->IsDead() || entity->IsDeploying() ||
            (!ignoreTargetType && !validTypes.Contains(entity->data.type)))
            continue;
        closest = entity;
        closestDistance = distance;
    }
    return closest;
}

MatchEntity* FakeMatch::GetClosestTarget(Vec2 pos, std::uint32_t excludeTeam, TargetTypes validTypes,
                                         const MatchEntity* excludeTarget) const {
    return GetClosest(excludeTeam, validTypes, excludeTarget, [&](const MatchEntity& foe) { return foe.pos - pos; });
}

MatchEntity* FakeMatch::GetClosestTarget(const MatchEntity& entity, bool isSeen) const {
    const EntityMachine* machine = Machine(entity);
    const TargetTypes targets = machine ? machine->targets : TargetTypes(entity.data.targets);
    return GetClosest(entity.player->data.teamId, targets, &entity,
                      [&](const MatchEntity& foe) { return WayTo(foe, entity, isSeen); });
}

void FakeMatch::GetValidTargets(std::uint32_t excludeTeam, Vec2 impactPos, float radii, TargetTypes validTypes,
                                std::vector<MatchEntity*>& found) const {
    // Cleared first, so a caller can reuse one vector. The limit is strict: with radii 2 and a
    // viewVolume of 0.5, a foe at 2.4 is found and one at 2.5 is not. ignoreTargetType has no
    // effect here.
    found.clear();
    for (MatchEntity* entity : entities_)
        if (entity->player->data.teamId != excludeTeam && !entity->IsDead() && !entity->IsDeploying() &&
            validTypes.Contains(entity->data.type) &&
            (entity->pos - impactPos).Length() < entity->data.viewVolume + radii)
            found.push_back(entity);
}

void FakeMatch::GetValidTargets(std::uint32_t excludeTeam, const MatchEntity& target, float radii,
                                std::vector<MatchEntity*>& found) const {
    found.clear();
    for (MatchEntity* entity : entities_)
        if (entity->player->data.teamId != excludeTeam &&
            (entity->pos - target.pos).Length() < entity->data.viewVolume + radii)
            found.push_back(entity);
}

TargetTypes FakeMatch::GetTargetTypes(EntityId skillId) {
    const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(skillId);
    TargetTypes types;
    if (skill)
        for (const GMatchTargetTable& row : skill->gMatchTargetTable) types.Add(row.type);
    return types;
}

int FakeMatch::GetTeamEntityCount(std::uint32_t teamId) const {
    return static_cast<int>(
        std::ranges::count_if(entities_, [&](auto* entity) { return entity->player->data.teamId == teamId; }));
}

}  // namespace Korrund
