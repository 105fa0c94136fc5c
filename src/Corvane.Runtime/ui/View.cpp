#include "Corvane.Runtime/ui/View.h"

namespace Corvane {

// --- states

void View::BeginMotion() {
    Show();
    Object().SetActive(true);
    SetInteractable(false);
}

void View::OpeningState::Begin() {
    Context().BeginMotion();
    countDown_ = Machine().MaxBehaviourDuration();
}

void View::OpeningState::Update(float seconds) {
    countDown_ -= seconds;
    if (countDown_ <= 0) Machine().SetCurrentState(Context().opened_.get());
}

void View::OpenedState::Begin() {
    Context().SetInteractable(true);
}

void View::OpenedState::Back() {
    Context().Close();
}

void View::ClosingState::Begin() {
    Context().BeginMotion();
    countDown_ = Machine().MaxBehaviourDuration();
}

void View::ClosingState::Update(float seconds) {
    countDown_ -= seconds;
    if (countDown_ <= 0) Machine().SetCurrentState(Context().closed_.get());
}

void View::ClosedState::Begin() {
    Context().Object().SetActive(false);
}

// --- the view

void View::CreateStates() {
    opening_ = BuildOpeningState(), opened_ = BuildOpenedState();
    closing_ = BuildClosingState(), closed_ = BuildClosedState();
    const std::vector<std::shared_ptr<ObjectState<View>>> states{opening_, opened_, closing_, closed_};
    stateMachine_ = std::make_unique<ObjectStateMachine<View>>(*this, states, false, nullptr);
    stateChanged_ = stateMachine_->onStateChanged.Connect([this] {
        if (Is(closed_)) ClearCallback();
    });
    stateMachine_->SetCurrentState(closed_.get());
}

void View::StepState(float seconds) {
    stateMachine_->Update(seconds);
}

void View::EndState() {
    if (stateMachine_->CurrentState()) stateMachine_->CurrentState()->End();
}

void View::Open(std::function<void()> onViewFinished) {
    if (Is(closing_)) ClearCallback();
    Object().SetActive(true);  // may be what creates the view
    if (!stateMachine_) throw Error(Object().Name() + " can't open: an object above it is switched off");
    AddCallback(std::move(onViewFinished));
    if (!Is(opened_)) stateMachine_->SetCurrentState(opening_.get());
}

void View::Close() {
    if (stateMachine_ && !Is(closed_)) stateMachine_->SetCurrentState(closing_.get());
}

bool View::ForceClose() {
    if (!stateMachine_ || Is(closed_) || !IsValid()) return false;
    stateMachine_->SetCurrentState(closed_.get());
    return true;
}

void View::Back() {
    if (Interactable() && allowBackButton) static_cast<ViewState*>(stateMachine_->CurrentState())->Back();
}

}  // namespace Corvane
