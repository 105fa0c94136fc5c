/*
 * Marks the animated object for return, if it has a SimplePoolableObject, on entering or leaving
 * the animator state as `state` selects. The object stays in use until its own LateUpdate() acts
 * on the mark.
 */
#include "Corvane.Runtime/ui/pools/PoolBehavior.h"

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void PoolBehavior::Pool(const Animator& animator) {
    if (auto* item = animator.Object().Get<SimplePoolableObject>()) item->MarkForPool();
}

void PoolBehavior::OnStateEnter(Animator& animator, const AnimatorState&, int) {
    if (state == BehaviorState::onEnter) Pool(animator);
}

void PoolBehavior::OnStateExit(Animator& animator, const AnimatorState&, int) {
    if (state == BehaviorState::onExit) Pool(animator);
}

ELEMENT(PoolBehavior).Value("state", &PoolBehavior::state);

}  // namespace Corvane
