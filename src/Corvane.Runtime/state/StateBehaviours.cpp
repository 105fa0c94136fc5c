/*
 * Keeps the followers of a state machine in a list that callbacks may change while it is being
 * walked. As long as a Notice lives, removal only blanks a slot, so the indices stay put; the last
 * Notice to end closes the gaps. New entries go to the end, beyond the count that a Notice took
 * when it was made.
 */
#include "Corvane.Runtime/state/StateBehaviours.h"

#include <algorithm>

#include "Corvane.Runtime/state/IObservableStateMachine.h"

namespace Corvane {

void StateBehaviours::Register(IStateBehaviour& behaviour, int currentState) {
    if (std::ranges::find(list_, &behaviour) != list_.end()) return;
    list_.push_back(&behaviour);
    behaviour.OnEnterState(currentState);
}

void StateBehaviours::Unregister(IStateBehaviour& behaviour, int currentState) {
    const auto found = std::ranges::find(list_, &behaviour);
    if (found == list_.end()) return;
    // Erasing during a notice would shift the list under the running loop: with A, B, C, if A
    // leaves during its own call, B moves to index 0 and the loop goes on with C.
    if (notices_)
        *found = nullptr;
    else
        list_.erase(found);
    behaviour.OnExitState(currentState);
}

float StateBehaviours::MaxDuration(int state) {
    float longest = 0;
    for (std::size_t i = 0; i < list_.size(); i++)
        if (list_[i]) longest = std::max(longest, list_[i]->GetDuration(state));
    return longest;
}

// Blanked slots don't count, so during a notice the list can have entries and still be empty.
bool StateBehaviours::Empty() const {
    return std::ranges::all_of(list_, [](const IStateBehaviour* behaviour) { return !behaviour; });
}

StateBehaviours::Notice::Notice(StateBehaviours& behaviours)
    : behaviours_(behaviours), count_(behaviours.list_.size()) {
    behaviours_.notices_++;
}

StateBehaviours::Notice::~Notice() {
    if (--behaviours_.notices_ == 0) std::erase(behaviours_.list_, nullptr);
}

void StateBehaviours::Notice::Exit(int state) {
    for (std::size_t i = 0; i < count_; i++)
        if (IStateBehaviour* behaviour = behaviours_.list_[i]) behaviour->OnExitState(state);
}

void StateBehaviours::Notice::Enter(int state) {
    for (std::size_t i = 0; i < count_; i++)
        if (IStateBehaviour* behaviour = behaviours_.list_[i]) behaviour->OnEnterState(state);
}

}  // namespace Corvane
