#pragma once

#include <array>

#include "Tovrenn.Match/arena/effects/Effect.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"

namespace Korrund {

class MatchTargettingEffect;

// The view of an entity with skills: it aims, strikes or shoots when the model says so, and creates the views of its
// shots. A turret aims and shoots independently of the body.
class MatchEntityShot : public MatchEntityScene {
public:
    Ref<SpriteAnimationPlayer> shotPlayer;  // player of the turret, if there is one
    Prefab targetEffectPrefab;              // a MatchTargettingEffect

    SceneObject& Turret() const { return turretMachine_ ? shotPlayer->Object() : Object(); }

    void OnSpawn() override;
    void OnTargetChanged(int slot, double time) override;
    void OnUseSkill(int slot) override;
    void OnEndSkill(int slot, const MatchSkillEndData& end) override;

    void OnPlacing() override;
    void PlayBullet() override;
    void StartAttack() override;
    void StopAttack() override;
    void EnsureBulletWasPlayed() override { CheckShouldHaveShot(0); }

    void Started() override;
    void Update() override;

protected:
    void InitStatemachines() override;
    void UpdateOrientation() override;
    void OnDeactivate() override;

private:
    struct Slot {
        bool isUsed = false;
        HeldEffects activeAmmo;  // views of a skill with salvos
        PendingLoads loads;
    };

    UnitStateMachine& ShotMachine() const { return turretMachine_ ? *turretMachine_ : *BodyMachine(); }
    void JoinFight();
    void SpawnBullet(int slot);
    void CheckShouldHaveShot(int slot);
    void CancelAmmos(int slot);
    void ShowTargettingEffect(const MatchSkillData& skill);

    std::array<Slot, MatchEntity::MAX_SKILLSLOT> slots_;
    std::unique_ptr<UnitStateMachine> turretMachine_;
    Ref<MatchTargettingEffect> targettingEffect_;
    bool isInAttackState_ = false;
};

}  // namespace Korrund
