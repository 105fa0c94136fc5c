/*
 * Follows a target and passes on how much of the shot's duration has gone by. Target sets the time
 * span and runs the first Update, and later updates move the mark until the target or its view is
 * gone, when Stop hides it and releases the entity.
 */
#include "Tovrenn.Match/arena/shots/MatchTargettingEffect.h"

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {

void MatchTargettingEffect::Target(std::shared_ptr<MatchEntity> entity, const MatchSkillData& skill) {
    target_ = std::move(entity);
    startTime_ = Clock::Time();
    // The skill's end is in match time, so only the remaining duration is carried over to the
    // clock: an end of 12.5 at match time 12 leaves 0.5 s.
    endTime_ = startTime_ + (skill.end - MatchManager::FrameTime());
    // This also keeps the divisor in Update above zero.
    if (endTime_ <= startTime_) return Stop();
    Object().SetActive(true);
    Update();
}

void MatchTargettingEffect::Stop() {
    target_ = nullptr;
    Object().SetActive(false);
}

void MatchTargettingEffect::Update() {
    if (!target_ || !target_->GetScene()) return Stop();
    Object().Place().SetPosition(target_->GetScene()->WorldPosition());
    UpdateProgress(static_cast<float>((Clock::Time() - startTime_) / (endTime_ - startTime_)));
}

void MatchAnimationTargettingEffect::SetClip(ClipPtr clip) {
    // The run was made from the old clip, so it is dropped first. The next UpdateProgress makes a
    // new one.
    run_.reset();
    clip_ = std::move(clip);
}

void MatchAnimationTargettingEffect::UpdateProgress(float progress) {
    if (!clip_) return;
    if (!run_) run_.emplace(Object(), *clip_);
    run_->Show(clip_->seconds * progress);
}

ELEMENT(MatchAnimationTargettingEffect)
    .Value("clip", [](MatchAnimationTargettingEffect& effect, const std::string& name) {
        effect.SetClip(AnimationClip::Find(name));
    });

}  // namespace Korrund
