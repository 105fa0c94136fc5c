/*
 * Moves deployment views to their target and ends them with an impact effect. A single projectile
 * picks its source from a support spawn point in Init, is placed on its path by progress in
 * UpdateAnimation, and sets off the effect and its animator in OnEnd. The line variant builds on
 * those steps and adds impacts along the way. The multi variant stays at the target instead, and
 * takes further views from a prefab at intervals, shifting the times in data_ before it hands them
 * on.
 */
#include "Tovrenn.Match/arena/deployments/MatchProjectileDeploymentScene.h"

#include "Corvane.Runtime/rendering/sprites/SpriteAnimationPlayer.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Engine.h"
#include "Engine/Vectors.h"
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"
#include "Tovrenn.Match/model/MatchGame.h"

namespace Korrund {

void MatchProjectileDeploymentScene::Init() {
    const MatchGame* match = MatchGame::Instance();
    const bool isLocal = match && match->IsTeamB(data_->playerId);
    const MatchSceneSpawnDesc* spawn =
        MatchSceneSpawnDesc::Find(isLocal ? SpawnPointType::SupportStartB0 : SpawnPointType::SupportStartA0);
    // Without a spawn point in the scene the flight starts at the world's origin.
    Vec3 source = spawn ? spawn->Object().Place().Position() : Vec3();
    if (forceVertical) source.x = targetPos_.x;
    // Begin measures the way, so the change of x for a vertical flight has to come before it.
    path.Begin(source, targetPos_);
    Object().Place().SetLocalRotation(LookRotation(targetPos_ - source));
    MatchDeploymentScene::Init();
}

void MatchProjectileDeploymentScene::UpdateAnimation(float progress) {
    const Vec3 moved = path.Fly(Object().Place(), targetPos_, progress);
    // Without movement there is no direction to look in, so the rotation set by Init stays.
    if (progress > 0 && moved != Vec3()) path.Face(Object().Place(), moved);
}

void MatchProjectileDeploymentScene::OnEnd() {
    SpawnImpactFx(targetPos_);
    if (auto* animator = Object().Get<Animator>()) animator->SetTrigger(GenerateNameHash("end"));
    MatchDeploymentScene::OnEnd();
}

// --- along a line

void MatchLineDeploymentScene::Init() {
    MatchProjectileDeploymentScene::Init();
    // Uses path.source, which the inherited Init has only just set.
    for (auto* player : Object().GetAllInChildren<SpriteAnimationPlayer>())
        player->SetOrientation(targetPos_ - path.source);
}

void MatchLineDeploymentScene::UpdateAnimation(float progress) {
    MatchProjectileDeploymentScene::UpdateAnimation(progress);
    // the last impact belongs to the end of the flight
    if (!data_->actions.empty()) SpawnDueImpact(data_->actions.size() - 1);
}

// --- several

void MatchMultiProjectileDeploymentScene::Init() {
    // Both counters restart here, so a view that is set up again spawns its full quantity.
    spawned_ = 0;
    timer_ = 0;
    Object().Place().SetPosition(targetPos_);
    MatchDeploymentScene::Init();
    if (!data_->actions.empty()) data_->actions.front().endTime -= timeOffset;
}

void MatchMultiProjectileDeploymentScene::UpdateAnimation(float) {
    timer_ += Clock::DeltaTime();
    // Projectile n, counted from 0, is due at n * interval: with 0.1 the first comes at once and
    // the third after 0.2 seconds. A call spawns one at most, so after a long frame the late ones
    // follow frame by frame.
    if (spawned_ >= quantity || timer_ < interval * static_cast<float>(spawned_)) return;
    // Counted before the attempt, so a prefab that yields no view still uses up its turn.
    spawned_++;
    SpawnProjectile();
}

void MatchMultiProjectileDeploymentScene::SpawnProjectile() {
    auto* view = projectile.Take<MatchDeploymentScene>();
    if (!view) return;
    // These shifts add up in data_: with an interval of 0.1, the third view gets a start 0.3
    // seconds after the original one.
    data_->startTime += interval;
    if (!data_->actions.empty()) data_->actions.front().endTime += interval;
    const Vec2 aside = RandomInUnitDisc() * data_->volume;
    view->SetData(targetPos_ + Vec3{aside.x, 0, aside.y}, data_);
    // The offset is added to path.source, which Begin overwrites, so it has to follow the flier's
    // Init. The length that Begin measured stays as it was.
    if (auto* flier = dynamic_cast<MatchProjectileDeploymentScene*>(view)) {
        const Vec2 offset = RandomInUnitDisc() * emissionRadius;
        flier->OffsetSource({offset.x, offset.y, 0});
    }
}

void MatchMultiProjectileDeploymentScene::OnEnd() {
    SpawnImpactFx(targetPos_);
    MatchDeploymentScene::OnEnd();
}

[[maybe_unused]] static const auto projectileElement =
    ElementThatFlies<MatchProjectileDeploymentScene>("MatchProjectileDeploymentScene")
        .Like("MatchDeploymentScene")
        .Value("forceVertical", &MatchProjectileDeploymentScene::forceVertical);
ELEMENT(MatchLineDeploymentScene).Like("MatchProjectileDeploymentScene");
ELEMENT(MatchMultiProjectileDeploymentScene)
    .Like("MatchDeploymentScene")
    .Value("projectile", &MatchMultiProjectileDeploymentScene::projectile)
    .Value("quantity", &MatchMultiProjectileDeploymentScene::quantity)
    .Value("interval", &MatchMultiProjectileDeploymentScene::interval)
    .Value("emissionRadius", &MatchMultiProjectileDeploymentScene::emissionRadius);

}  // namespace Korrund
