/*
 * Turns moments in an animator's states into messages, parameter changes and temporary materials.
 * The hooks act when a state is entered, updated or left, and a normalizedTime of 1 means that it
 * has played once. DisableOnExit is no hook but a component on the animated object, which waits
 * for a message.
 */
#include "Corvane.Runtime/ui/behaviours/AnimatorHooks.h"

#include <random>

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Drawing/Graphic.h"
#include "Engine/SceneFile/Element.h"
#include "base/Repeatable.h"

namespace Corvane {

void OnEnterState::OnStateEnter(Animator& animator, const AnimatorState&, int) {
    animator.Object().Send(methodToCall);
}

void OnExitState::OnStateExit(Animator& animator, const AnimatorState&, int) {
    animator.Object().Send(methodToCall);
}

void OnUpdateState::OnStateUpdate(Animator& animator, const AnimatorState& state, int) {
    if (state.normalizedTime >= 1) return;
    // Without upward the loop ends after the animated object; with it, the loop goes on to the
    // root.
    for (SceneObject* object = &animator.Object(); object; object = upward ? object->Parent() : nullptr)
        object->Send(methodToCall);
}

void OnCompleteState::OnStateEnter(Animator&, const AnimatorState&, int) {
    completed_ = false;
}
void OnCompleteState::OnStateUpdate(Animator& animator, const AnimatorState& state, int) {
    if (state.normalizedTime >= 1) Complete(animator);
}
void OnCompleteState::OnStateExit(Animator& animator, const AnimatorState&, int) {
    if (!ignoreExit) Complete(animator);
}
void OnCompleteState::Complete(Animator& animator) {
    // While the object is inactive, nothing is sent and completed_ stays false, so a later update
    // can still send the message.
    if (completed_ || !animator.Object().IsActive()) return;
    // Set before sending, so that a receiver that makes the state end doesn't cause a second
    // message.
    completed_ = true;
    animator.Object().Send(methodToCall);
}

void Randomize::OnStateEnter(Animator& animator, const AnimatorState&, int) {
    static std::minstd_rand random(FreshSeed());
    // The distribution includes both ends, hence max - 1: 0 and 10 give 0 to 9. An empty range
    // leaves the parameter as it is.
    if (min < max)
        animator.SetInteger(GenerateNameHash(parameter), std::uniform_int_distribution(min, max - 1)(random));
}

void ResetTriggerOnExit::OnStateExit(Animator& animator, const AnimatorState&, int) {
    animator.ResetTrigger(GenerateNameHash(triggerName));
}

void SetMaterialOverride::OnStateEnter(Animator& animator, const AnimatorState&, int) {
    const auto material = std::make_shared<Material>(shader);
    // Entering again without an exit keeps the materials stored first; otherwise the override
    // would be stored as the original.
    const bool isFirst = stored_.empty();
    for (Graphic* graphic : animator.Object().GetAllInChildren<Graphic>()) {
        if (isFirst) stored_.push_back({graphic, graphic->GetMaterial()});
        graphic->SetMaterial(material);
    }
}

void SetMaterialOverride::OnStateExit(Animator&, const AnimatorState&, int) {
    for (const Stored& one : std::exchange(stored_, {}))
        if (one.graphic) one.graphic->SetMaterial(defaultMaterialIsNull ? nullptr : one.material);
}

void DisableOnExit::LateUpdate() {
    // Waiting until here keeps the object active while the message is still being delivered. The
    // mark is used up, so it switches off once.
    if (std::exchange(marked_, false)) Object().SetActive(false);
}

ELEMENT(OnEnterState).Value("methodToCall", &OnEnterState::methodToCall);
ELEMENT(OnExitState).Value("methodToCall", &OnExitState::methodToCall);
ELEMENT(OnUpdateState).Value("methodToCall", &OnUpdateState::methodToCall).Value("upward", &OnUpdateState::upward);
ELEMENT(OnCompleteState)
    .Value("methodToCall", &OnCompleteState::methodToCall)
    .Value("ignoreExit", &OnCompleteState::ignoreExit);
ELEMENT(Randomize)
    .Value("parameter", &Randomize::parameter)
    .Value("min", &Randomize::min)
    .Value("max", &Randomize::max);
ELEMENT(ResetTriggerOnExit).Value("triggerName", &ResetTriggerOnExit::triggerName);
ELEMENT(SetMaterialOverride)
    .Value("shader", &SetMaterialOverride::shader)
    .Value("defaultMaterialIsNull", &SetMaterialOverride::defaultMaterialIsNull);
ELEMENT(DisableOnExit);

}  // namespace Corvane
