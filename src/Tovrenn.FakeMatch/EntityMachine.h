#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Tovrenn.FakeMatch/ActiveSkill.h"
#include "Tovrenn.FakeMatch/Route.h"
#include "Tovrenn.StaticData/Enums.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Korrund {

class ActiveBuff;
class FakeMatch;
class MatchEntity;
struct BuffObj;
struct GMatchAura;
struct GMatchConsumable;
struct GMatchEntity;
struct GMatchFactory;

// The behaviour of one entity in each tick: wait, walk, choose a target, fight, heal, produce, die. Both teams follow
// the same rules.
class EntityMachine {
public:
    EntityMachine(MatchEntity& entity, FakeMatch& match);

    MatchEntity& entity;
    const TargetTypes targets;  // types that it may attack
    bool AutoAttack = true;     // looks for targets by itself
    bool SeekTarget = true;     // walks to targets outside its view

    struct Footprint {
        WorldGrid::Cell cell;
        int side;
    };
    std::optional<Footprint> footprint;  // cells that a building occupies

    Signal<Actions> onAction;

    void Update(float deltaTime);
    void Spawn();
    void Die();

    // Orders. While a move lasts, the unit ignores targets; an attack continues at any distance.
    void MoveTo(Vec2 target, bool pathfindingEnabled);
    void MoveTo(MatchEntity& target, bool pathfindingEnabled);  // moves to the target's present position
    void Attack(MatchEntity& target, int slot);
    void StopAttack();
    void Stop();

    void ClearTarget();
    void EndSkill();
    bool IsAttacking() const { return activeSkill_.has_value(); }
    bool IsChasing() const { return isChasing_; }

private:
    void SetTargetPosition(Vec2 target, bool pathfindingEnabled);
    void Engage(MatchEntity& target, int slot);
    bool IsInView(const MatchEntity& target) const;
    bool Notices(const MatchEntity& target) const;  // and begins to fight it
    bool IsInRange(const MatchEntity& target, float slack = 0) const;
    void Idle();
    void Move(float deltaTime);
    void Act(float deltaTime);
    void DrainLife(float deltaTime);

    void Fire();
    bool BeginSkill(float now);
    void ConsumeSkill();
    void Raise(Actions action);
    void UpdateTitanAttr();

    void UpdateConsumable();
    bool Consume(MatchEntity& target);
    void UpdateFactory();
    void UpdateAura();
    void LeaveAura(MatchEntity& target);
    void UpdateStateBuffs();
    void ClearBuffs();
    void LeaveDeathObjects();

    FakeMatch& match_;
    const GMatchEntity& gMatchEntity_;
    const GMatchConsumable* gMatchConsumable_;
    const GMatchFactory* gMatchFactory_;
    const GMatchAura* gMatchAura_;

    bool isDeployed_ = false;
    float consumedLifePoints_ = 0;  // health that was drained and not yet subtracted

    Route route_;
    bool forceMove_ = false;
    MatchEntity* moveTarget_ = nullptr;

    bool lockTarget_ = false;
    bool isChasing_ = false;  // runs after its target
    int skillSlot_ = 0;
    std::optional<ActiveSkill> activeSkill_;
    float cooldown_ = 0;  // match time of the next blow
    MatchSkillEndData skillEnd_;

    int spawnCount_ = 0;
    float lastSpawnTime_ = 0;

    float lastAuraTick_ = 0;
    TargetTypes auraTypes_;
    std::vector<MatchEntity*> auraAffectedUnits_;
    struct AuraBuff {
        const BuffObj* row;  // of the aura's list
        std::shared_ptr<ActiveBuff> buff;
    };
    std::vector<AuraBuff> auraBuffs_;

    std::vector<std::shared_ptr<ActiveBuff>> unitBuffs_;
    std::shared_ptr<ActiveBuff> attackStateBuff_;
    std::shared_ptr<ActiveBuff> idleStateBuff_;
};

}  // namespace Korrund
