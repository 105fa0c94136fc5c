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

// The rules of a match, and the clock that they run on. Units act by themselves; whoever leads the match plays cards,
// gives orders and decides who has won. It writes all that happens into its MatchGame, which views and listeners
// follow.
//
// Team 0 comes from positive y and looks to negative y, team 1 the other way round.
class FakeMatch {
public:
    static constexpr float TICK_TIME = 0.041666668f;             // 1/24 s
    static constexpr Corvane::Vec2 PlayerDeployPosition{0, 20};  // where the cards of team 0 come from
    static constexpr Corvane::Vec2 EnemyDeployPosition{0, -20};

    // How the units of one card stand together, by their number less one, in units of their radius. Without it they
    // start on one point.
    static std::vector<std::vector<Corvane::Vec2>> PlacementPositions;
    static void LoadPlacementPositions(std::string_view json);  // content/data/placement.json

    // In a match that somebody else made and whose players have joined. It ends with the match, at the latest.
    explicit FakeMatch(MatchGame& game);
    // Offline: makes the match on the screen, with the two players "Player" and "AI".
    FakeMatch(bool playable, bool ignoreTargetType, bool ignoreSpawnLockTime, bool pathFindingEnabled);
    ~FakeMatch();

    static FakeMatch* Instance();         // the latest offline match
    MatchPlayer& Side(bool enemy) const;  // the first player, or the second

    bool ignoreTargetType = false;
    bool ignoreSpawnLockTime = false;
    bool pathFindingEnabled = false;
    std::shared_ptr<WorldGrid> worldGrid;  // without it buildings take no room and everybody walks straight on
    // Ways lean to one side of the grid. With this on, those of team 0 are found on a turned one: both teams then walk
    // alike.
    bool turnsGridForTeam0 = false;
    bool tellsBuffTimes = false;  // offline, the start and end of every badge are 0
    std::mt19937 random;
    MatchTickData tickData;         // told with every tick; the clock is mainTime
    std::uint32_t entityCount = 0;  // the number in the match of the next entity or deployment

    Corvane::Signal<Corvane::Vec2, float> onAreaDamage;  // place and radius
    Corvane::Signal<MatchEntity&> onEntitySpawn;
    Corvane::Signal<MatchEntity&> onEntityRemoved;

    // Time
    void Update(float deltaTime);  // the whole ticks that are due, then the units come apart once
    void Step();                   // exactly one tick, for those who count them
    float matchTime() const { return static_cast<float>(tickData.mainTime); }
    void Clear();  // everybody leaves

    // Entities
    const std::vector<MatchEntity*>& entities() const { return entities_; }  // on the field, the oldest first
    MatchEntity* CreateEntity(EntityId staticId, MatchPlayer& owner, float levelModifier, std::uint32_t level,
                              EntityId skinId, Corvane::Vec2 pos = {});
    MatchEntity* CreateEntity(std::string_view assetId, MatchPlayer& owner);
    void Spawn(MatchEntity& unit);
    MatchEntity* CreateAndSpawnEntity(EntityId staticId, Corvane::Vec2 pos, float levelModifier, std::uint32_t level,
                                      MatchPlayer& owner, EntityId skinId = 0);
    MatchEntity* CreateAndSpawnEntity(std::string_view assetId, Corvane::Vec2 pos, float levelModifier,
                                      std::uint32_t level, MatchPlayer& owner);
    static EntityId GetMatchEntityForAssetId(std::string_view assetId, EntityId& skinId);
    void RemoveEntity(MatchEntity& entity);
    int GetTeamEntityCount(std::uint32_t teamId) const;

    // Cards. A spell has no units. A negative level is the usual one of the card's rarity.
    std::vector<MatchEntity*> PlayCard(EntityId staticId, Corvane::Vec2 pos, MatchPlayer& owner, bool seek, int level);
    MatchDeployment* CreateDeployment(EntityId staticId, Corvane::Vec2 pos, float levelModifier, std::uint32_t level,
                                      MatchPlayer& owner);
    MatchDeployment* CreateDeployment(std::string_view assetId, Corvane::Vec2 pos, MatchPlayer& owner);
    static EntityId GetDeploymentForAssetId(std::string_view assetId);

    // Orders. Nothing happens to entities that aren't of this match any more.
    void Move(MatchEntity& unit, Corvane::Vec2 targetPos, bool pathfindingEnabled);
    void Move(MatchEntity& unit, MatchEntity& targetEntity, bool pathfindingEnabled);
    void Attack(MatchEntity& unit, MatchEntity& target, int skillSlot);
    void Stop(MatchEntity& unit);
    void StopAttack(MatchEntity& unit);
    void Kill(MatchEntity& unit);
    void SetAutoAttack(MatchEntity& unit, bool state);
    void SetSeekTarget(MatchEntity& unit, bool state);
    bool IsAttacking(const MatchEntity& unit) const;
    bool IsMoving(const MatchEntity& unit) const;  // it has no target
    void StopAllUnits();
    [[nodiscard]] Corvane::Subscription ListenEntityActions(MatchEntity& unit, std::function<void(Actions)> callback);

    // Targets. Of several at the same distance the oldest is taken.
    MatchEntity* GetClosestTarget(Corvane::Vec2 pos, std::uint32_t excludeTeam, TargetTypes validTypes,
                                  const MatchEntity* excludeTarget) const;
    MatchEntity* GetClosestTarget(const MatchEntity& entity) const;
    // Whose body the circle touches, of all who don't belong to the team.
    void GetValidTargets(std::uint32_t excludeTeam, Corvane::Vec2 impactPos, float radii, TargetTypes validTypes,
                         std::vector<MatchEntity*>& found) const;
    void GetValidTargets(std::uint32_t excludeTeam, const MatchEntity& target, float radii,
                         std::vector<MatchEntity*>& found) const;  // of any type, also those that just arrive
    static TargetTypes GetTargetTypes(EntityId skillId);

    // Skills and buffs
    void StartSkill(ActiveSkill skill) { activeSkills_.push_back(std::move(skill)); }
    // What happens at a place without anybody's hand: the effect of a death, a warm-up.
    void StartEffect(EntityId skillId, const MatchEntity& from, bool ignoreBulletOffset);
    std::shared_ptr<ActiveBuff> ApplyBuff(MatchEntity& unit, EntityId buffId, float levelModifier, std::uint32_t level,
                                          bool selfManaged);
    bool HasGame() const { return game_; }  // not once that has ended
    MatchGame& Game() const { return *game_; }
    PathFinder& Paths() { return pathFinder_; }

private:
    friend class ActiveBuff;
    friend class EntityMachine;

    void Tick();
    void SolveCollisions();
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

    MatchGame* game_;  // null once it has ended
    Corvane::Subscription gameEnds_;
    bool isOffline_ = false;
    float elapsedTime_ = 0;
    int objectIdCounter_ = 0;
    std::unique_ptr<WorldGrid> turnedGrid_;  // made when it is needed

    std::vector<MatchEntity*> entities_;
    std::unordered_map<const MatchEntity*, std::unique_ptr<EntityMachine>> machinesMap_;
    GapList<EntityMachine*> machines_;                     // of those on the field
    std::vector<std::unique_ptr<EntityMachine>> removed_;  // until the end of the update: one may be at work
    CollisionSolver groundUnitsSolver_;
    CollisionSolver airUnitsSolver_;
    PathFinder pathFinder_;

    std::vector<ActiveSkill> activeSkills_;
    std::vector<ActiveSpawn> activeSpawns_;
    GapList<std::shared_ptr<ActiveBuff>> activeBuffs_;
    GapList<std::shared_ptr<ActiveBuff>> countingBuffs_;  // those that follow what their carrier does
    Corvane::RecordPool<ActiveBuff> buffRecords_;
    std::vector<MatchEntity*> victims_;
    std::vector<MatchEntity*> auraCandidates_;
    struct Flying {
        double endTime;
        MatchDeployment* deployment;
    };
    std::vector<Flying> deployments_;
    MatchSkillData salvo_;  // as it is reported
};

}  // namespace Korrund
