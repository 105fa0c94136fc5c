#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <random>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Tovrenn.FakeMatch/ActiveSkill.h"
#include "Tovrenn.FakeMatch/CollisionSolver.h"
#include "Tovrenn.FakeMatch/GapList.h"
#include "Tovrenn.FakeMatch/PathFinder.h"
#include "Tovrenn.Match/model/MatchTickData.h"
#include "Tovrenn.StaticData/Enums.h"
#include "base/Geometry.h"
#include "base/RecordPool.h"
#include "base/Signal.h"

namespace Korrund {

class ActiveBuff;
class EntityMachine;
class MatchDeployment;
class MatchEntity;
class MatchGame;
class MatchPlayer;
class WorldGrid;
struct GMatchEntity;
struct GMatchObj;
struct MatchEntityAttributes;
struct MatchEntityData;

// The rules of a match, and its clock. Units act by themselves; the caller plays cards, gives orders and decides the
// winner. Everything that happens is written into its MatchGame, which views and listeners follow.
//
// Team 0 starts at positive y and faces negative y, team 1 the other way round.
class FakeMatch {
public:
    static constexpr float TICK_TIME = 0.041666668f;    // 1/24 s
    static constexpr Vec2 PlayerDeployPosition{0, 20};  // start of the flight of team 0's cards
    static constexpr Vec2 EnemyDeployPosition{0, -20};

    // Formations of the units of one card, by their number less one, in units of their radius. Without them, units
    // start on one point.
    static std::vector<std::vector<Vec2>> PlacementPositions;
    static void LoadPlacementPositions(std::string_view json);  // content/data/placement.json

    // For a match that the caller has made and whose players have joined. It ends with that match at the latest.
    explicit FakeMatch(MatchGame& game);
    // For offline matches: makes the match on the screen, with the two players "Player" and "AI".
    FakeMatch(bool playable, bool ignoreTargetType, bool ignoreSpawnLockTime, bool pathFindingEnabled);
    ~FakeMatch();

    static FakeMatch* Instance();         // the newest offline match
    MatchPlayer& Side(bool enemy) const;  // the first player, or the second

    bool ignoreTargetType = false;
    bool ignoreSpawnLockTime = false;
    bool pathFindingEnabled = false;
    std::shared_ptr<WorldGrid> worldGrid;  // null: buildings occupy no cells and all units walk straight
    // Found paths prefer one side of the grid. If this is set, those of team 0 are searched on a turned grid, so that
    // both teams walk alike.
    bool turnsGridForTeam0 = false;
    // With more than 1, units keep to their lane: they take a foe for so many times further away than he is. `sideways`
    // is for foes whom they see at their left or right, unless these have come into their own half. `sidewaysUnseen` is
    // for those whom they don't see, and counts in both halves, and also for foes behind them. Heroes and buildings
    // look around evenly.
    float sideways = 1, sidewaysUnseen = 1;
    // A unit finishes a blow that it has begun when others push it out of reach by no more than this. With 0, as in
    // offline matches, a crowd around it can keep it from ever striking.
    float stagger = 0;
    bool tellsBuffTimes = false;  // false, as in offline matches: start and end of every badge are 0
    std::mt19937 random;
    MatchTickData tickData;         // sent with every tick; mainTime is the match's clock
    std::uint32_t entityCount = 0;  // next number for an entity or deployment

    Signal<Vec2, float> onAreaDamage;  // sent with centre and radius
    Signal<MatchEntity&> onEntitySpawn;
    Signal<MatchEntity&> onEntityRemoved;

    // Time
    void Update(float deltaTime);  // runs all ticks that are due, then separates overlapping units once
    void Step();                   // runs exactly one tick
    float matchTime() const { return static_cast<float>(tickData.mainTime); }
    void Clear();  // removes all entities

    // Entities
    const std::vector<MatchEntity*>& entities() const { return entities_; }  // on the field, the oldest first
    MatchEntity* CreateEntity(EntityId staticId, MatchPlayer& owner, float levelModifier, std::uint32_t level,
                              EntityId skinId, Vec2 pos = {});
    MatchEntity* CreateEntity(std::string_view assetId, MatchPlayer& owner);
    void Spawn(MatchEntity& unit);
    MatchEntity* CreateAndSpawnEntity(EntityId staticId, Vec2 pos, float levelModifier, std::uint32_t level,
                                      MatchPlayer& owner, EntityId skinId = 0);
    MatchEntity* CreateAndSpawnEntity(std::string_view assetId, Vec2 pos, float levelModifier, std::uint32_t level,
                                      MatchPlayer& owner);
    static EntityId GetMatchEntityForAssetId(std::string_view assetId, EntityId& skinId);
    void RemoveEntity(MatchEntity& entity);
    int GetTeamEntityCount(std::uint32_t teamId) const;

    // Cards. A spell has no units. A negative level means the default of the card's rarity.
    std::vector<MatchEntity*> PlayCard(EntityId staticId, Vec2 pos, MatchPlayer& owner, bool seek, int level);
    MatchDeployment* CreateDeployment(EntityId staticId, Vec2 pos, float levelModifier, std::uint32_t level,
                                      MatchPlayer& owner);
    MatchDeployment* CreateDeployment(std::string_view assetId, Vec2 pos, MatchPlayer& owner);
    static EntityId GetDeploymentForAssetId(std::string_view assetId);

    // Orders. Entities that have left the match are ignored.
    void Move(MatchEntity& unit, Vec2 targetPos, bool pathfindingEnabled);
    void Move(MatchEntity& unit, MatchEntity& targetEntity, bool pathfindingEnabled);
    void Attack(MatchEntity& unit, MatchEntity& target, int skillSlot);
    void Stop(MatchEntity& unit);
    void StopAttack(MatchEntity& unit);
    void Kill(MatchEntity& unit);
    void SetAutoAttack(MatchEntity& unit, bool state);
    void SetSeekTarget(MatchEntity& unit, bool state);
    bool IsAttacking(const MatchEntity& unit) const;
    bool IsMoving(const MatchEntity& unit) const;   // true when it walks without a target
    bool IsChasing(const MatchEntity& unit) const;  // true when it runs after its target
    void StopAllUnits();
    [[nodiscard]] Subscription ListenEntityActions(MatchEntity& unit, std::function<void(Actions)> callback);

    // Targets. Of several at the same distance the oldest is taken.
    MatchEntity* GetClosestTarget(Vec2 pos, std::uint32_t excludeTeam, TargetTypes validTypes,
                                  const MatchEntity* excludeTarget) const;
    MatchEntity* GetClosestTarget(const MatchEntity& entity, bool isSeen = true) const;
    Vec2 WayTo(const MatchEntity& target, const MatchEntity& entity, bool isSeen) const;  // as that one judges it
    // All entities of other teams whose body touches the circle.
    void GetValidTargets(std::uint32_t excludeTeam, Vec2 impactPos, float radii, TargetTypes validTypes,
                         std::vector<MatchEntity*>& found) const;
    void GetValidTargets(std::uint32_t excludeTeam, const MatchEntity& target, float radii,
                         // entities of any type, including those that are just being deployed
                         std::vector<MatchEntity*>& found) const;
    static TargetTypes GetTargetTypes(EntityId skillId);

    // Skills and buffs
    void StartSkill(ActiveSkill skill) { activeSkills_.push_back(std::move(skill)); }
    // Starts a skill at a place without a caster: the effect of a death, a warm-up.
    void StartEffect(EntityId skillId, const MatchEntity& from, bool ignoreBulletOffset);
    std::shared_ptr<ActiveBuff> ApplyBuff(MatchEntity& unit, EntityId buffId, float levelModifier, std::uint32_t level,
                                          bool selfManaged);
    bool HasGame() const { return game_; }  // false after the match has ended
    MatchGame& Game() const { return *game_; }
    PathFinder& Paths() { return pathFinder_; }

private:
    friend class ActiveBuff;
    friend class EntityMachine;

    void Tick();
    void SolveCollisions();
    template <class Way>
    MatchEntity* GetClosest(std::uint32_t excludeTeam, TargetTypes validTypes, const MatchEntity* excludeTarget,
                            const Way& wayTo) const;
    EntityMachine* Machine(const MatchEntity& entity) const;
    CollisionSolver* GetSolverForEntity(const MatchEntity& entity);
    MatchEntityData GetMatchEntityData(const GMatchEntity& entity, EntityId staticId, float levelModifier,
                                       std::uint32_t level);
    static MatchEntityAttributes GetMatchEntityAttr(const GMatchEntity& entity, EntityId staticId, float levelModifier,
                                                    std::uint32_t level);
    void TakeCells(EntityMachine& machine);
    void LeaveCells(EntityMachine& machine);
    const WorldGrid& TurnedGrid();

    void UpdateSkills();
    void Resolve(const ActiveSkill& skill);
    void HopOn(const ActiveSkill& skill);
    void Hit(MatchEntity& victim, const ActiveSkill& skill, EntityId damageBuff);
    void UpdateSpawns();
    void ReportSalvo(const MatchEntity& unit, const ActiveSkill& skill);

    MatchGame* game_;  // null after the match has ended
    Subscription gameEnds_;
    bool isOffline_ = false;
    float elapsedTime_ = 0;
    int objectIdCounter_ = 0;
    std::unique_ptr<WorldGrid> turnedGrid_;  // created when it is first needed

    std::vector<MatchEntity*> entities_;
    std::unordered_map<const MatchEntity*, std::unique_ptr<EntityMachine>> machinesMap_;
    GapList<EntityMachine*> machines_;  // machines of the entities on the field
    // kept until the end of the update, because one may be running
    std::vector<std::unique_ptr<EntityMachine>> removed_;
    CollisionSolver groundUnitsSolver_;
    CollisionSolver airUnitsSolver_;
    PathFinder pathFinder_;

    std::vector<ActiveSkill> activeSkills_;
    std::vector<ActiveSpawn> activeSpawns_;
    GapList<std::shared_ptr<ActiveBuff>> activeBuffs_;
    GapList<std::shared_ptr<ActiveBuff>> countingBuffs_;  // buffs that react to their carrier's actions
    RecordPool<ActiveBuff> buffRecords_;
    std::vector<MatchEntity*> victims_;
    std::vector<MatchEntity*> auraCandidates_;
    struct Flying {
        double endTime;
        MatchDeployment* deployment;
    };
    std::vector<Flying> deployments_;
    MatchSkillData salvo_;  // reused record for reports
};

}  // namespace Korrund
