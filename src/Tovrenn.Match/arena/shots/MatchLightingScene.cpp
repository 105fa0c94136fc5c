/*
 * Keeps the two ends of a beam, spark or blow in place while the shot lasts. Begin fixes the times
 * and puts the end at its first position, then each Advance moves the start to the source's
 * locator and the end to the point that EndPoint computes. When a locator is gone, the last
 * position in srcPos_ or dstPos_ stays in use. Both ends are visible only from visualSpawnTime_
 * on.
 */
#include "Tovrenn.Match/arena/shots/MatchLightingScene.h"

#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"
#include "Tovrenn.Match/arena/effects/BeamRenderer.h"
#include "Tovrenn.Match/arena/shots/MatchEntityShot.h"
#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {

void MatchLightingScene::Created() {
    MatchAmmoScene::Created();
    beam_ = Object().GetInChildren<BeamRenderer>();
    ShowEnds(false);
}

void MatchLightingScene::Begin() {
    // Seconds between the start of the skill and the shot of the figure. Jumps keep their distance to the shot.
    constexpr double behindTheRules = 0.05;
    isMarkedForPool_ = false;
    if (isChainSkill_) {
        // A jump that is due 0.3 s after the current match time waits 0.35 s. One whose start has
        // already passed waits only the 0.05 s.
        const double wait = std::max(skill_.start - MatchManager::FrameTime(), 0.0) + behindTheRules;
        visualSpawnTime_ += wait;
        // The delayed spawn may lie after the old impact time, so the impact is moved to leave the
        // jump at least MINBULLET_TIME on the screen.
        visualImpactTime_ = std::max(visualImpactTime_, visualSpawnTime_ + MINBULLET_TIME);
    }
    targettingEnd->Place().SetPosition(dstPos_);  // moved here from its last use, because the start turns to it
}

void MatchLightingScene::ShowEnds(bool shown) {
    targettingStart->SetActive(shown);
    targettingEnd->SetActive(shown);
}

void MatchLightingScene::OnDeactivate() {
    MatchAmmoScene::OnDeactivate();
    if (!IsDestroyed()) ShowEnds(false);
}

void MatchLightingScene::Advance() {
    if (!isMarkedForPool_ && !IsSalveBased() && HasArrived()) {
        isMarkedForPool_ = true;
        PutInPoolAfter(poolDelay);
        // The return to the pool may already have happened here, and then the ends must not be
        // shown again.
        if (!Activated()) return;
    }
    // Salvo 3 of 12 gives a heat of 0.25, and the heat stays at 1 once the count reaches
    // maxSalves.
    if (beam_ && IsSalveBased() && source_)
        if (const auto& running = source_->GetSkillData(skillSlot_))  // the record counts the salvos
            beam_->heat = std::min(static_cast<float>(running->salve) / static_cast<float>(skill_.maxSalves), 1.0f);
    Transform &start = targettingStart->Place(), &end = targettingEnd->Place();
    if (const SceneObject* locator = SourceLocator()) srcPos_ = locator->Place().Position();
    start.SetPosition(srcPos_);
    if (faceTarget) start.SetLocalRotation(LookRotation(end.Position() - srcPos_));
    end.SetPosition(EndPoint());
    ShowEnds(Clock::Time() >= visualSpawnTime_);
}

Vec3 MatchLightingScene::EndPoint() {
    if (const SceneObject* locator = TargetLocator()) dstPos_ = locator->Place().Position();
    Vec3 point = dstPos_;
    if (const Corvane::Camera* camera = Corvane::Camera::Seeing(Object()))
        point = point + camera->Object().Place().World().z * depthOffset;
    if (const auto* shooter =
            maintainOffset ? dynamic_cast<MatchEntityShot*>(MatchEntityScene::Of(source_.get())) : nullptr) {
        const Transform& turret = shooter->Turret().Place();
        // Shifts the end by the start's sideways distance from the turret's origin, so that a beam
        // from a barrel beside the axis runs parallel to the axis instead of crossing it.
        point = point + Normalized(turret.World().x) * turret.ToLocal(srcPos_).x;
    }
    return point;
}

ELEMENT(MatchLightingScene)
    .Like("MatchAmmoScene")
    .Value("faceTarget", &MatchLightingScene::faceTarget)
    .Value("maintainOffset", &MatchLightingScene::maintainOffset)
    .Value("poolDelay", &MatchLightingScene::poolDelay)
    .Value("depthOffset", &MatchLightingScene::depthOffset);

}  // namespace Korrund
