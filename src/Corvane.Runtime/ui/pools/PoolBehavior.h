#pragma once

#include "Engine/Animation/Animator.h"
#include "base/Enum.h"

namespace Corvane {

ENUM(BehaviorState, onEnter, onExit)

// In an animator's state: returns the animated object to its pool when the state begins or ends.
class PoolBehavior : public AnimatorHook {
public:
    BehaviorState state = BehaviorState::onEnter;

    void OnStateEnter(Animator& animator, const AnimatorState&, int layer) override;
    void OnStateExit(Animator& animator, const AnimatorState&, int layer) override;

private:
    static void Pool(const Animator& animator);
};

}  // namespace Corvane
