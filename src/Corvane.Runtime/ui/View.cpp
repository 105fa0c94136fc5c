/*
 * Implements the four phases of a view as states. Opening and closing count down the time of their
 * behaviours and then switch on to opened or closed, while the other two states wait for a call.
 */
#include "Corvane.Runtime/ui/View.h"

namespace Corvane {

// --- states

void View::BeginMotion() {
    Show();
    Object().SetActive(true);
    // Input stays off during the motion; OpenedState turns it on again.
    SetInteractable(false);
}

void View::OpeningState::Begin() {
    Context().BeginMotion();
    countDown_ = Machine().MaxBehaviourDuration();
}

void View::OpeningState::Update(float seconds) {
    // With 0.5 seconds and frames of 0.2, the third update falls below zero and opens the view. A
    // duration of 0 ends at the first update.
    countDown_ -= seconds;
    if (countDown_ <= 0) Context().Switch(Opened);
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
    if (countDown_ <= 0) Context().Switch(Closed);
}

void View::ClosedState::Begin() {
    Context().Object().SetActive(false);
}

// --- the view

void View::CreateStates() {
    // The order must match the values of Phase, which serve as indices into this list.
    phases_ = {BuildOpeningState(), BuildOpenedState(), BuildClosingState(), BuildClosedState()};
    stateMachine_ = std::make_unique<ObjectStateMachine<View>>(*this, phases_, false, nullptr);
    stateChanged_ = stateMachine_->onStateChanged.Connect([this] { StateChanged(); });
    Switch(Closed);
}

void View::StepState(float seconds) {
    stateMachine_->Update(seconds);
}

void View::EndState() {
    if (stateMachine_->CurrentState()) stateMachine_->CurrentState()->End();
}

}  // namespace Corvane
