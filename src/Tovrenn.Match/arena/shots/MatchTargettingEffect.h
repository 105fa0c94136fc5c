#pragma once

#include <memory>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/Animation/ClipPlayer.h"

namespace Korrund {

class MatchEntity;
struct MatchSkillData;

// Marks a target while a shot at it is under way. The shooter reuses it for its next shot.
class MatchTargettingEffect : public SimplePoolableObject {
public:
    // It stays hidden when the entity has no view, or when the skill has ended.
    void Target(std::shared_ptr<MatchEntity> entity, const MatchSkillData& skill);
    void Stop();

    void Update();

protected:
    virtual void UpdateProgress(float progress) = 0;  // `progress` is 1 when the skill ends, and may be larger

private:
    std::shared_ptr<MatchEntity> target_;
    double startTime_ = 0, endTime_ = 0;  // game time
};

// Stretches a clip to the duration of the shot.
class MatchAnimationTargettingEffect : public MatchTargettingEffect {
public:
    void SetClip(ClipPtr clip);

protected:
    void UpdateProgress(float progress) override;

private:
    ClipPtr clip_;
    std::optional<ClipRun> run_;
};

}  // namespace Korrund
