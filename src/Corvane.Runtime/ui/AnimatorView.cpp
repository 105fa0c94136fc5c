/*
 * Takes a view through opening, opened, closing and closed, with one state object for each phase.
 * CreateStates collects them, links opening to opened and closing to closed, and hands them to the
 * machine. A timed state moves on when the animator has played its animation or, where the
 * animator lacks it, after the time that the behaviours need. Interaction is switched on in the
 * opened state and off in the two timed ones.
 */
#include "Corvane.Runtime/ui/AnimatorView.h"

#include <algorithm>

#include "Engine/Engine.h"

namespace Corvane {
namespace {

constexpr std::string_view themeMotions = "View";

// Does nothing where the content has no such table, as in tests.
void AddThemeMotions(SceneObject& object) {
    const std::vector<std::string> names = AnimatorTable::Names();
    if (std::ranges::find(names, themeMotions) != names.end()) object.Add<Animator>().SetTable(themeMotions);
}

}  // namespace

// --- states

void AnimatorViewState::DoTransition() {
    Animator* animator = Machine().GetAnimator().Get();
    const int state = AnimatorStateHash();
    if (!animator || animator->State().nameHash == state) return;
    // A parameter with the same hash as the state's name serves as the trigger for it; without one
    // the state is played directly. Advance(0) steps the animator within this call and lets no
    // playing time pass.
    if (animator->HasParameter(state)) {
        animator->SetTrigger(state);
        animator->Advance(0);
    } else {
        animator->Play(state);
    }
}

// Has to be the last step of a Begin, since it may call Next right away: a SetInteractable(false)
// after it could undo what the opened state has set. With an animation until_ stays 0 and Update
// decides. Otherwise, at time 10 with 0.5 seconds needed, Reason goes on after 10.5.
void AnimatorView::TimedState::Wait() {
    until_ = 0;
    const Ref<Animator>& animator = Machine().GetAnimator();
    if (animator && animator->HasState(AnimatorStateHash())) return;
    const float seconds = Machine().GetBehaviourMaxDuration(AnimatorStateHash());
    if (seconds <= 0) return Machine().Next();
    until_ = Clock::Time() + seconds;
}

void AnimatorView::TimedState::Reason() {
    if (until_ > 0 && Clock::Time() > until_) Machine().Next();
}

void AnimatorView::TimedState::Update(float, const AnimatorState& played) {
    if (played.normalizedTime >= 1) Machine().Next();
}

void AnimatorView::OpeningState::Begin() {
    TimedState::Begin();
    Context().Show();
    Context().Object().SetActive(true);
    Context().SetInteractable(false);
    Wait();
}

void AnimatorView::OpenedState::Begin() {
    AnimatorViewState::Begin();
    Context().SetInteractable(true);
}

void AnimatorView::OpenedState::Back() {
    Context().Close();
}

void AnimatorView::ClosingState::Begin() {
    TimedState::Begin();
    Context().SetInteractable(false);
    Wait();
}

// Unlike the other states, this one asks nothing of the animator and just switches the object off.
void AnimatorView::ClosedState::Begin() {
    Context().Object().SetActive(false);
}

// --- the view

void AnimatorView::CreateStates() {
    if (!Object().Get<Animator>()) AddThemeMotions(Object());
    StatePtr closed = GetClosedState(), opened = GetOpenedState(), opening = GetOpeningState(),
             closing = GetClosingState();
    // phases_ is indexed by Phase, so this order has to match the enum. typeid of the reference
    // gives the class that a derived view returned, and it has to be read before the pointers are
    // moved away below.
    for (const StatePtr& state : {std::cref(opening), std::cref(opened), std::cref(closing), std::cref(closed)}) {
        const AnimatorViewState& it = *state;
        phases_.emplace_back(typeid(it));
    }
    stateNames_ = {closed->Name(), opened->Name(), opening->Name(), closing->Name()};
    stateMachine_ = std::make_unique<SKAnimatorStateMachine<AnimatorView>>(
        Object().Get<Animator>(), *this, std::move(closed), std::nullopt, &behaviours_);
    stateMachine_->AddState(std::move(closing), phases_[Closed]);
    stateMachine_->AddState(std::move(opening), phases_[Opened]);
    stateMachine_->AddState(std::move(opened));
    stateChanged_ = stateMachine_->onStateChanged.Connect([this] { StateChanged(); });
}

void AnimatorView::StepState(float seconds) {
    stateMachine_->Update(seconds);
}

void AnimatorView::EndState() {
    stateMachine_->CurrentState().End();
}

// Compares exact classes, so each phase needs a state class of its own.
bool AnimatorView::IsIn(Phase phase) const {
    if (!stateMachine_) return false;
    const auto& state = stateMachine_->CurrentState();
    return phases_[phase] == typeid(state);
}

// Before CreateStates there is no machine, and the behaviour is told 0, the hash for "none".
void AnimatorView::RegisterBehaviour(IStateBehaviour& behaviour) {
    behaviours_.Register(behaviour, stateMachine_ ? stateMachine_->CurrentState().AnimatorStateHash() : 0);
}

void AnimatorView::UnregisterBehaviour(IStateBehaviour& behaviour) {
    behaviours_.Unregister(behaviour, stateMachine_ ? stateMachine_->CurrentState().AnimatorStateHash() : 0);
}

}  // namespace Corvane
