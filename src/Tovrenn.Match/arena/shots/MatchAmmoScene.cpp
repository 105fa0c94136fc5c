/*
 * Places and times the view of one skill use, from a start to a destination. `Init` resolves both
 * points and the colour, maps the skill's end onto the frame clock, and calls `Begin`. From then
 * on each `LateUpdate` calls `Advance`, until `OnDeactivate` clears `isInit_` and releases the
 * entities. Objects are reused through a pool, so `Init` must replace what the last use left.
 */
#include "Tovrenn.Match/arena/shots/MatchAmmoScene.h"

#include "Engine/Drawing/TrailRenderer.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/effects/AreaMarks.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// The result can refer into `skill`, so it is valid only as long as that object.
const std::string& AmmoAssetId(const MatchSkillData& skill) {
    const auto* skin = IsSet(skill.skinId) ? StaticDataManager::GetEntityComponent<GMatchSkin>(skill.skinId) : nullptr;
    return skin && !skin->fxId.empty() ? skin->fxId : skill.assetId;
}

void MatchAmmoScene::Created() {
    for (TrailRenderer* trail : Object().GetAllInChildren<TrailRenderer>()) trails_.push_back(trail);
    marks_ = Object().GetInChildren<AreaMarks>();
}

void MatchAmmoScene::Init(int skillSlot, const MatchSkillData& skill, MatchEntity* source, MatchEntity* target,
                          bool isChainSkill) {
    source_ = source ? source->shared_from_this() : nullptr;
    target_ = target ? target->shared_from_this() : nullptr;
    skill_ = skill;
    skillSlot_ = skillSlot;
    isChainSkill_ = isChainSkill;
    const auto* area = StaticDataManager::GetEntityComponent<GMatchAreaSkill>(skill.staticId);
    radius_ = area ? area->radii : 0;
    const MatchPlayer* owner = source ? source->player.get() : nullptr;
    if (owner && isChainSkill)  // a chain jumps on from a target, which belongs to the other side
        SetSide(owner->IsEnemy() ? BottomPlayerColor : TopPlayerColor);
    else
        SetSide(owner ? owner->GetColor() : BottomPlayerColor);

    sourceLocator_ = targetLocator_ = nullptr;
    if (MatchEntityScene* shooter = MatchEntityScene::Of(source))
        sourceLocator_ = isChainSkill ? &shooter->GetHitLocator() : &shooter->GetSkillLocator();
    srcPos_ = sourceLocator_ ? sourceLocator_->Place().Position() : source ? source->worldPos() : Vec3();

    if (MatchEntityScene* aimedAt = forceSkillPos ? nullptr : MatchEntityScene::Of(target))
        targetLocator_ = &aimedAt->GetHitLocator();
    // Falls back from the hit point of the figure to the entity's position, then to the skill's
    // own coordinates on the ground.
    dstPos_ = targetLocator_ ? targetLocator_->Place().Position()
              : target       ? target->worldPos()
                             : Vec3{skill.dstPosX, 0, skill.dstPosY};

    visualSpawnTime_ = Clock::Time();
    // The time left in the match is added to the frame clock. With 0.03 s left it becomes 0.1, so
    // a subclass can divide by the duration.
    visualImpactTime_ = visualSpawnTime_ + std::max<double>(skill.end - MatchManager::FrameTime(), MINBULLET_TIME);
    // The mark lies at the entity's own position, while `dstPos_` may be the hit point on its
    // figure.
    if (marks_) marks_->Add(target ? target->worldPos() : dstPos_, radius_, visualImpactTime_);

    // `LateUpdate` calls `Advance` only once this is set. It runs here so that the view is in
    // place at once, and the trails are cleared last, or they would stretch from the object's
    // previous place.
    isInit_ = true;
    Begin();
    LateUpdate();
    ClearTrails();
}

void MatchAmmoScene::LateUpdate() {
    SideEffect::LateUpdate();
    if (!isInit_) return;
    if (const SceneObject* locator = followLocator ? SourceLocator() : nullptr) {
        Object().Place().SetPosition(locator->Place().Position());
        Object().Place().SetLocalRotation(locator->Place().WorldRotation());
    }
    Advance();
}

bool MatchAmmoScene::HasArrived() const {
    return Clock::Time() > visualImpactTime_;
}

SceneObject* MatchAmmoScene::SourceLocator() const {
    return source_ && source_->GetScene() ? sourceLocator_.Get() : nullptr;
}

SceneObject* MatchAmmoScene::TargetLocator() const {
    return target_ && target_->GetScene() ? targetLocator_.Get() : nullptr;
}

void MatchAmmoScene::ClearTrails() {
    for (const auto& trail : trails_)
        if (trail) trail->Clear();
}

void MatchAmmoScene::OnActivate() {
    SideEffect::OnActivate();
    ClearTrails();
}

void MatchAmmoScene::OnDeactivate() {
    isInit_ = false;
    // `skill_` holds a pointer to the target of its own, so it is cleared too.
    source_ = target_ = skill_.target = nullptr;
    SideEffect::OnDeactivate();
}

ELEMENT(MatchAmmoScene)
    .Value("followLocator", &MatchAmmoScene::followLocator)
    .Value("forceSkillPos", &MatchAmmoScene::forceSkillPos);

}  // namespace Korrund
