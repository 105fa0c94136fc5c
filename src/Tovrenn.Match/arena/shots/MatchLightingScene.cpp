#include "Tovrenn.Match/arena/shots/MatchLightingScene.h"

#include "Engine/Camera.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"
#include "Tovrenn.Match/arena/effects/BeamRenderer.h"
#include "Tovrenn.Match/arena/shots/MatchEntityShot.h"

namespace Korrund {

void MatchLightingScene::Created() {
    MatchAmmoScene::Created();
    beam_ = Object().GetInChildren<BeamRenderer>();
}

void MatchLightingScene::Begin() {
    isMarkedForPool_ = false;
    targettingEnd->Place().SetPosition(dstPos_);  // not where it was last used: the start turns to it
}

void MatchLightingScene::Advance() {
    if (!isMarkedForPool_ && !IsSalveBased() && HasArrived()) {
        isMarkedForPool_ = true;
        PutInPoolAfter(poolDelay);
        if (!Activated()) return;
    }
    if (beam_ && IsSalveBased() && source_)
        if (const auto& running = source_->GetSkillData(skillSlot_))  // it counts the salvos
            beam_->heat = std::min(static_cast<float>(running->salve) / static_cast<float>(skill_.maxSalves), 1.0f);
    Corvane::Transform &start = targettingStart->Place(), &end = targettingEnd->Place();
    if (const Corvane::SceneObject* locator = SourceLocator()) srcPos_ = locator->Place().Position();
    start.SetPosition(srcPos_);
    if (faceTarget) start.SetLocalRotation(Corvane::LookRotation(end.Position() - srcPos_));
    end.SetPosition(EndPoint());
}

Corvane::Vec3 MatchLightingScene::EndPoint() {
    if (const Corvane::SceneObject* locator = TargetLocator()) dstPos_ = locator->Place().Position();
    Corvane::Vec3 point = dstPos_;
    if (const Corvane::Camera* camera = Corvane::Camera::Main())
        point = point + camera->Object().Place().World().z * depthOffset;
    if (const auto* shooter =
            maintainOffset ? dynamic_cast<MatchEntityShot*>(MatchEntityScene::Of(source_.get())) : nullptr) {
        const Corvane::Transform& turret = shooter->Turret().Place();
        point = point + Corvane::Normalized(turret.World().x) * turret.ToLocal(srcPos_).x;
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
