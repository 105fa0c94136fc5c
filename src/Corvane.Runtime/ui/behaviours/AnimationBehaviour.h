#pragma once

#include "Corvane.Runtime/ui/behaviours/BehaviourConfig.h"
#include "Engine/Animation/ClipPlayer.h"

namespace Corvane {

// Plays a clip on its object in each state, and another one for a visual event:
//
//     <Object add="AnimationBehaviour" AnimationBehaviour.clips="Opened=Chest/Idle Button.onClick=Chest/Shake">
class AnimationBehaviour : public ConfigurableBehaviour<ClipPtr> {
public:
    AnimationBehaviour() : ConfigurableBehaviour(false) {}
    void Disabled();

protected:
    void Enter(const ClipPtr& clip) override;
    void Exit(const ClipPtr& clip) override;
    void Answer(const ClipPtr& clip) override;
    float DurationOf(const ClipPtr& clip) const override { return clip->seconds; }

private:
    ClipPlayer* Player();

    Ref<ClipPlayer> player_;
    ClipPtr eventClip_;        // the last clip that a visual event has started
    double eventClipEnd_ = 0;  // end of that clip in game time
};

}  // namespace Corvane
