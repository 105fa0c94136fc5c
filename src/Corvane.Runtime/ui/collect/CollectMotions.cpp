/*
 * Moves things while an animator's state plays: a collector's number, an object on its way to a
 * collector, or an object between two points. Each hook reads its input from the animator or the
 * animated object and writes the result in every update. OnCollect and MoveToCollector fix their
 * goal on entry and complete on exit, whereas MoveToTarget keeps nothing between updates.
 */
#include "Corvane.Runtime/ui/collect/CollectMotions.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void OnCollect::OnStateEnter(Animator& animator, const AnimatorState&, int) {
    collector_ = animator.Object().Get<Collector>();
    from_ = animator.Get(GenerateNameHash("currentValue"));
    to_ = animator.Get(GenerateNameHash("targetValue"));
}

void OnCollect::OnStateUpdate(Animator&, const AnimatorState& state, int) {
    if (collector_) collector_->SetValue(from_ + (to_ - from_) * std::clamp(state.normalizedTime, 0.0f, 1.0f));
}

void OnCollect::OnStateExit(Animator&, const AnimatorState&, int) {
    // Sets the exact end value, even if the state is left before its time has reached 1.
    if (collector_) collector_->SetValue(to_);
}

void MoveToCollector::OnStateEnter(Animator& animator, const AnimatorState&, int) {
    const auto* flying = animator.Object().Get<Collectable>();
    const Collector* collector = flying ? flying->GetCollector() : nullptr;
    const SceneObject* parent = animator.Object().Parent();
    target_ = animator.Object().Place().LocalPosition();
    // The target is in the parent's coordinates, because the updates compare it with the local
    // position. Without a collector or parent the object stays where it is.
    if (collector && parent) target_ = parent->Place().ToLocal(collector->Object().Place().Position()) + offset;
}

void MoveToCollector::OnStateUpdate(Animator& animator, const AnimatorState& state, int) {
    // the approach is computed by frames, not by time, so a paused game must be checked
    if (Clock::TimeScale() == 0) return;
    Transform& place = animator.Object().Place();
    const Vec3 at = place.LocalPosition();
    // Takes a fraction of what remains: with a constant 0.5, a way of 100 reaches 50, then 75.
    place.SetLocalPosition(at + (target_ - at) * std::clamp(curve.At(state.normalizedTime), 0.0f, 1.0f));
}

void MoveToCollector::OnStateExit(Animator& animator, const AnimatorState&, int) {
    if (auto* flying = animator.Object().Get<Collectable>()) flying->Collect();
}

void MoveToTarget::OnStateUpdate(Animator& animator, const AnimatorState& state, int) {
    // Keeps only the position within the loop: 1.25 gives 0.25, and exactly 1 starts again at 0.
    const float part = std::clamp(movementCurve.At(std::fmod(state.normalizedTime, 1.0f)), 0.0f, 1.0f);
    const auto between = [&](std::string_view source, std::string_view target) {
        const float from = animator.Get(GenerateNameHash(source));
        return from + (animator.Get(GenerateNameHash(target)) - from) * part;
    };
    animator.Object().Place().SetLocalPosition({between("sourceX", "targetX"), between("sourceY", "targetY"), 0});
}

ELEMENT(OnCollect);
ELEMENT(MoveToCollector).Value("offset", &MoveToCollector::offset).Value("curve", &MoveToCollector::curve);
ELEMENT(MoveToTarget).Value("movementCurve", &MoveToTarget::movementCurve);

}  // namespace Corvane
