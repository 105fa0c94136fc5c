/*
 * Flies an object along its `path` from the start to the destination, timed to arrive when the
 * skill ends. `Begin` resets what a previous use left, `Advance` moves it by the share of time
 * that has passed, and at 1 `ShowImpact` hides the pictures and hands the object to the pool after
 * a delay.
 */
#include "Tovrenn.Match/arena/shots/MatchBulletScene.h"

#include <numbers>

#include "Engine/Drawing/ParticleSystem.h"
#include "Engine/Engine.h"
#include "Engine/Vectors.h"
#include "Tovrenn.Match/arena/effects/FlyingSprite.h"

namespace Korrund {

void MatchBulletScene::Created() {
    MatchAmmoScene::Created();
    for (FlyingSprite* picture : Object().GetAllInChildren<FlyingSprite>()) pictures_.push_back(picture);
    for (auto* system : Object().GetAllInChildren<ParticleSystem>()) particles_.push_back(system);
}

void MatchBulletScene::Begin() {
    hasImpact_ = false;
    for (const auto& picture : pictures_) picture->SetHidden(false);
    path.Begin(srcPos_, dstPos_, Random::Range(0.0f, 2 * std::numbers::pi_v<float>));
    Object().Place().SetPosition(srcPos_);
    Object().Place().SetLocalRotation(LookRotation(dstPos_ - srcPos_));
}

void MatchBulletScene::Advance() {
    if (hasImpact_) return;
    // Spawned at 10 and due at 10.4, the shot has progress 0.25 at 10.1. `Init` keeps the two
    // times at least 0.1 apart.
    const auto progress = static_cast<float>(
        std::clamp((Clock::Time() - visualSpawnTime_) / (visualImpactTime_ - visualSpawnTime_), 0.0, 1.0));
    // When the target loses its figure, the last known destination stays in force.
    if (const SceneObject* locator = tracking ? TargetLocator() : nullptr) dstPos_ = locator->Place().Position();
    const Vec3 moved = path.Fly(Object().Place(), dstPos_, progress);
    // Without movement there is no direction to face.
    if (progress > 0 && moved != Vec3() && (faceDestination || path.rotation > 0)) path.Face(Object().Place(), moved);
    if (progress >= 1) ShowImpact();
}

void MatchBulletScene::ShowImpact() {
    // Stops `Advance`, so the object stays where it hit until the delay ends.
    hasImpact_ = true;
    for (const auto& picture : pictures_) picture->SetHidden(true);
    for (const auto& system : particles_) system->Stop();
    PlayAt(impactFX, Object().Place().Position());
    PutInPoolAfter(delayBeforeDestroy);
}

[[maybe_unused]] static const auto bulletElement =
    ElementThatFlies<MatchBulletScene>("MatchBulletScene")
        .Like("MatchAmmoScene")
        .Value("tracking", &MatchBulletScene::tracking)
        .Value("faceDestination", &MatchBulletScene::faceDestination)
        .Value("impactFX", &MatchBulletScene::impactFX)
        .Value("delayBeforeDestroy", &MatchBulletScene::delayBeforeDestroy);

}  // namespace Korrund
