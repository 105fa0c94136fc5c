/*
 * Turns the skill events of an entity into flags for its state machine and into views of shots.
 * The calls for slot 0 that fire, from the states or from the events, meet in `SpawnBullet`, where
 * a flag in the skill data allows one view however many of them arrive. Slot 1 skips the states
 * and fires at once. Views of skills with salvos are kept by slot, because they have to be ended
 * from here.
 */
#include "Tovrenn.Match/arena/shots/MatchEntityShot.h"

#include "Engine/Engine.h"
#include "Engine/Vectors.h"
#include "Tovrenn.Match/arena/shots/MatchAmmoScene.h"
#include "Tovrenn.Match/arena/shots/MatchTargettingEffect.h"

namespace Korrund {

void MatchEntityShot::InitStatemachines() {
    MatchEntityScene::InitStatemachines();
    if (!BodyMachine()) return;
    // A separate shot player gets its own machine, so that its state can differ from that of the
    // body; otherwise the body's machine handles the target.
    if (shotPlayer && shotPlayer != mainSpritePlayer) {
        UnitContext context = MakeContext(*shotPlayer);
        context.supportTarget = true;
        turretMachine_ = std::make_unique<UnitStateMachine>(std::move(context), EUnitState::Idle);
    } else {
        BodyMachine()->Context().supportTarget = true;
    }
}

void MatchEntityShot::Started() {
    MatchEntityScene::Started();
    JoinFight();
}

void MatchEntityShot::Update() {
    MatchEntityScene::Update();
    if (turretMachine_ && IsValid()) turretMachine_->Update(Clock::DeltaTime());
}

void MatchEntityShot::UpdateOrientation() {
    const MatchEntity& entity = *GetEntity();
    const MatchEntity* target = hasTarget ? entity.MainTarget() : nullptr;
    const Vec3 aim = target ? target->worldPos() - entity.worldPos() : entity.worldDir();
    // With a turret the body keeps the entity's direction and only the shot player aims; without
    // one the whole figure turns to its target.
    Face(target && !turretMachine_ ? Normalized(aim) : entity.worldDir());
    if (turretMachine_) shotPlayer->SetOrientation(aim);
}

void MatchEntityShot::OnPlacing() {
    MatchEntityScene::OnPlacing();
    if (shotPlayer) shotPlayer->SetOrientation({0, 0, -1});
}

void MatchEntityShot::OnDeactivate() {
    for (int slot = 0; slot < MatchEntity::MAX_SKILLSLOT; slot++) {
        CancelAmmos(slot);  // a beam doesn't end by itself
        slots_[slot].isUsed = false;
    }
    if (targettingEffect_) targettingEffect_->Stop();
    MatchEntityScene::OnDeactivate();
    isInAttackState_ = false;
    if (turretMachine_) turretMachine_->ChangeState(EUnitState::Idle);
}

// --- events of the model

void MatchEntityShot::OnSpawn() {
    MatchEntityScene::OnSpawn();
    JoinFight();
}

// A view can come when its entity already fights: after a lost connection, for a spectator, or because it loaded late.
void MatchEntityShot::JoinFight() {
    if (!IsValid()) return;
    for (int slot = 0; slot < MatchEntity::MAX_SKILLSLOT; slot++) {
        OnTargetChanged(slot, MatchTime());
        // Repeats the event for a skill in use; `hasPlayBullet` keeps `Started` and `OnSpawn` from
        // firing the same one twice.
        if (GetEntity()->IsUsingSkill(slot)) OnUseSkill(slot);
    }
}

void MatchEntityShot::OnTargetChanged(int, double) {
    hasTarget = GetEntity() && GetEntity()->MainTarget();
}

void MatchEntityShot::OnUseSkill(int slot) {
    const std::shared_ptr<MatchSkillData> skill = IsValid() ? GetEntity()->GetSkillData(slot) : nullptr;
    if (!skill) return;
    slots_[slot].isUsed = true;
    if (slot == 1) return SpawnBullet(1);
    hasShot = isInterupt = false;
    bulletStart = skill->start;
    isShotting = skill->maxSalves < 2;
    isAttacking = !isShotting;
    if (isShotting) isSpecialShot = skill->isAttackBuff;
    // The attack state is already running, so the view of the last skill is replaced here. Cancel
    // first, or the new one would be removed too.
    if (isInAttackState_) {
        CancelAmmos(0);
        SpawnBullet(0);
    }
    ShowTargettingEffect(*skill);
}

void MatchEntityShot::OnEndSkill(int slot, const MatchSkillEndData& end) {
    if (targettingEffect_) targettingEffect_->Stop();
    // Only the first end after a use counts. Slot 1 sets none of the flags below, so it has none
    // to settle.
    if (!std::exchange(slots_[slot].isUsed, false) || slot == 1) return;
    if (const std::shared_ptr<MatchSkillData> skill = GetEntity()->GetSkillData(0)) {
        // An end after salvo 2 of 3 counts as interrupted. Noting it in the skill data makes
        // `SpawnBullet` refuse the shot from now on.
        isInterupt = skill->isInterupt = end.time < skill->start || skill->salve < skill->maxSalves || end.interupted;
        hasShot = !isInterupt;
        // In the states Idle and Move the flags are handled before they are cleared. A machine that can't react yet,
        // because it is turning to its target or spawning, at least fires its shot.
        if (hasShot && ShotMachine().CurrentState() != EUnitState::PreShot) {
            ShotMachine().Update(0);
            if (ShotMachine().CurrentState() != EUnitState::PreShot) EnsureBulletWasPlayed();
        }
    }
    isAttacking = isShotting = false;
}

// --- queries of its states

void MatchEntityShot::PlayBullet() {
    isShotting = false;
    SpawnBullet(0);
}

void MatchEntityShot::StartAttack() {
    isInAttackState_ = true;
    SpawnBullet(0);
}

void MatchEntityShot::StopAttack() {
    isInAttackState_ = false;
    CancelAmmos(0);
}

void MatchEntityShot::CheckShouldHaveShot(int slot) {
    if (hasShot) SpawnBullet(slot);
}

// --- shots

void MatchEntityShot::SpawnBullet(int slot) {
    if (!GetEntity()) return;
    const std::shared_ptr<MatchSkillData> skill = GetEntity()->GetSkillData(slot);
    if (!skill || skill->hasPlayBullet || skill->assetId.empty() || skill->isInterupt) return;
    // Set before the test for death, so a dead entity with salvos left uses up its shot without a
    // view.
    skill->hasPlayBullet = true;
    if (GetEntity()->IsDead() && skill->salve < skill->maxSalves) return;
    InstanceAmmo(slots_[slot].loads, *skill, [this, slot, skill](MatchAmmoScene& ammo) {
        // The load may finish after the entity has gone; the captured pointer keeps the skill data
        // alive until then.
        if (!IsValid()) return ammo.PutInPool();
        ammo.Init(slot, *skill, GetEntity(), skill->target.get(), false);
        // Views of single shots aren't kept, so `CancelAmmos` lets them fly on.
        if (skill->maxSalves >= 2) slots_[slot].activeAmmo.Add(ammo);
    });
}

void MatchEntityShot::CancelAmmos(int slot) {
    slots_[slot].activeAmmo.PutInPool();
    // A view still loading isn't in `activeAmmo` yet, so its load is cancelled as well.
    slots_[slot].loads.Cancel();
}

void MatchEntityShot::ShowTargettingEffect(const MatchSkillData& skill) {
    // Taken once and then reused; it is tried again at the next skill if the prefab gave none.
    if (!targettingEffect_) targettingEffect_ = targetEffectPrefab.Take<MatchTargettingEffect>();
    if (targettingEffect_) targettingEffect_->Target(skill.target, skill);
}

}  // namespace Korrund
