/*
 * Drives a row of step markers and a cursor from one step number. The first SetStep puts the
 * markers straight into their final looks and places the cursor. Later calls trigger animations,
 * send the cursor from its former marker to the new one and report the step after a delay. The
 * cursor works out its position again in LateUpdate, so it stays right when the layout moves the
 * markers.
 */
#include "Tovrenn.Runtime/tutorial/lobby/FtueProgressWidget.h"

#include <algorithm>

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Routine.h"

namespace Korrund {

PART(FtueProgressStep);
PART(FtueProgressCursor);
PART(FtueProgressWidget);

void FtueProgressStep::JumpTo(std::string_view state) {
    // The last argument starts the state at its end, so the marker shows the final look without
    // the animation.
    Object().Get<Animator>()->Play(GenerateNameHash(state), 0, 1);
}

void FtueProgressStep::Trigger(std::string_view trigger) {
    Object().Get<Animator>()->SetTrigger(GenerateNameHash(trigger));
}

void FtueProgressCursor::PlaceOn(SceneObject& marker) {
    from_ = nullptr;
    on_ = &marker;
}

void FtueProgressCursor::MoveTo(SceneObject& marker) {
    // A call during a move starts again from the last destination, not from where the cursor is
    // drawn.
    from_ = std::exchange(on_, &marker);
    Object().Get<Animator>()->SetTrigger(GenerateNameHash("move"));
}

void FtueProgressCursor::LateUpdate() {
    if (!on_) return;
    Vec3 at = on_->Place().Position();
    if (from_) {
        const AnimatorState playing = Object().Get<Animator>()->State();
        // Until the animator enters "Move" the cursor waits on the old marker; at a normalized
        // time of 0.25 it is a quarter of the way. The limit of 1 prevents overshooting before
        // OnMoved clears from_.
        const float way = playing.nameHash == GenerateNameHash("Move") ? std::min(playing.normalizedTime, 1.0f) : 0;
        at = from_->Place().Position() + (at - from_->Place().Position()) * way;
    }
    if ((at - Object().Place().Position()).Length() > 0.001f) Object().Place().SetPosition(at);
}

void FtueProgressWidget::SetStep(std::uint32_t step) {
    if (step == step_) return;
    // The comparison uses the old step, but both methods already read the new one from step_.
    std::exchange(step_, step) == NoStep ? Initialize() : Transition();
    if (stepName) stepName->SetId("gui", "ftuestep_name_" + std::to_string(step));
    stepHint->SetId("gui", "ftuestep_hint_" + std::to_string(step));
}

void FtueProgressWidget::Initialize() {
    // With step 2 of four markers, 0 and 1 are complete, 2 is current and 3 is empty.
    for (std::size_t i = 0; i < steps.size(); i++)
        i < step_ ? steps[i]->SetComplete() : i == step_ ? steps[i]->SetCurrent() : steps[i]->SetEmpty();
    if (step_ < steps.size()) cursor->PlaceOn(steps[step_]->Object());
}

void FtueProgressWidget::Transition() {
    for (std::size_t i = 0; i < steps.size(); i++)
        i < step_ ? steps[i]->Complete() : i == step_ ? steps[i]->Progress() : steps[i]->SetEmpty();
    // After the last step no marker is current, so the cursor is hidden.
    cursor->Object().SetActive(step_ < steps.size());
    if (step_ < steps.size()) cursor->MoveTo(steps[step_]->Object());
    StartRoutine(Report());
}

Routine FtueProgressWidget::Report() {
    co_await Seconds(1);
    onProgress(step_);
}

void FtueProgressWidget::Show() {
    Animator& animator = *Object().Get<Animator>();
    animator.SetTrigger(GenerateNameHash("show"));
    animator.Advance(0);
}

}  // namespace Korrund
