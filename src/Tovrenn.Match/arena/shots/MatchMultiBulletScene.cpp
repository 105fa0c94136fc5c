/*
 * Spawns bullets one at a time from a single skill and gives each its own copy of the skill's
 * data, with a scattered destination and shifted times. Advance decides when the next one is due,
 * and SpawnBullet counts it in spawned_. A skill without salvos ends with an impact effect, while
 * one with salvos keeps its bullets until OnDeactivate.
 */
#include "Tovrenn.Match/arena/shots/MatchMultiBulletScene.h"

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Korrund {

void MatchMultiBulletScene::Begin() {
    spawned_ = 0;
}

void MatchMultiBulletScene::Advance() {
    const double timer = Clock::Time() - visualSpawnTime_;
    // With an interval of 0.1, the fourth bullet is due 0.3 s after visualSpawnTime_. A call
    // spawns at most one, so after a long frame the missing ones follow in the next calls.
    if (spawned_ < quantity && timer >= interval * static_cast<float>(spawned_)) SpawnBullet();
    if (IsSalveBased() || !HasArrived()) return;
    PlayAt(impactFX, dstPos_);
    PutInPool();
}

void MatchMultiBulletScene::SpawnBullet() {
    const MatchEntityScene* shooter = MatchEntityScene::Of(source_.get());
    UnitSprite* sprite = shooter ? shooter->GetUnitSprite() : nullptr;
    // The slot is selected before the muzzle is read. The sprite moves on to its next muzzle only
    // at the end, after the bullet and the flash have used this one.
    if (sprite) sprite->SetActiveSlot(skillSlot_);
    const SceneObject* weapon = sprite ? &sprite->GetCurrentProjectileSpawnTx() : SourceLocator();
    const Transform& muzzle = (weapon ? *weapon : Object()).Place();

    MatchSkillData own = skill_;
    const Vec2 aside = RandomInUnitDisc() * radius_;
    const double later = interval * static_cast<float>(spawned_++);
    own.dstPosX += aside.x, own.dstPosY += aside.y;
    // Start and end move by the same amount, so each bullet keeps the flight time of the skill.
    own.start += later, own.end += later;
    if (auto* shot = bullet.Take<MatchAmmoScene>()) {
        shot->Init(skillSlot_, own, source_.get(), target_.get(), false);
        if (IsSalveBased()) salveBullets_.Add(*shot);
    }
    if (SimplePoolableObject* flash = PlayAt(muzzleFlash, muzzle.Position()))
        flash->Object().Place().SetLocalRotation(muzzle.WorldRotation());
    if (sprite) sprite->NextProjectileSpawn();
}

void MatchMultiBulletScene::OnDeactivate() {
    MatchAmmoScene::OnDeactivate();
    salveBullets_.PutInPool();
}

ELEMENT(MatchMultiBulletScene)
    .Like("MatchAmmoScene")
    .Value("bullet", &MatchMultiBulletScene::bullet)
    .Value("muzzleFlash", &MatchMultiBulletScene::muzzleFlash)
    .Value("impactFX", &MatchMultiBulletScene::impactFX)
    .Value("quantity", &MatchMultiBulletScene::quantity)
    .Value("interval", &MatchMultiBulletScene::interval);

}  // namespace Korrund
