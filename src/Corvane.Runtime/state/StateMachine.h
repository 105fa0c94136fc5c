/*
 * Runs state changes one at a time from a queue. SetCurrentState queues a target and, unless a
 * change is under way, works the queue off through Change, which tells the behaviours, the
 * listeners and then the hooks of the derived class. Behaviours get states as name hashes, so a
 * state has to be named through NameState before a behaviour can follow the machine into it.
 */
#pragma once

#include <algorithm>
#include <exception>
#include <functional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "Corvane.Runtime/state/IObservableStateMachine.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/state/StateBehaviours.h"
#include "base/Error.h"

namespace Corvane {

// Holds one of a few states and notifies followers of each change: behaviours first, then listeners. A change requested
// inside a notice is carried out after the running one and before the outermost SetCurrentState returns, even when a
// notice throws.
template <class T>
class StateMachine : public IObservableStateMachine {
public:
    StateMachine(const std::vector<std::pair<T, std::string>>& states, bool notifyWhenSameState, T initialState)
        : StateMachine(notifyWhenSameState, initialState) {
        for (const auto& [state, name] : states) NameState(state, name);
    }
    StateMachine(const std::vector<T>& states, const std::function<std::string(T)>& naming, bool notifyWhenSameState,
                 T initialState)
        : StateMachine(notifyWhenSameState, initialState) {
        for (const T state : states) NameState(state, naming(state));
    }
    StateMachine(const StateMachine&) = delete;
    StateMachine& operator=(const StateMachine&) = delete;

    T CurrentState() const { return current_; }
    T NextState() const { return next_; }          // target of the latest change
    T PreviousState() const { return previous_; }  // state before the latest change

    void SetCurrentState(T state) {
        // An enum has no null, so the test is compiled for pointers only. It comes before the
        // queue so that the caller who asked gets the error, not the outermost one.
        if constexpr (std::is_pointer_v<T>)
            if (!state && current_ && !notifyWhenSameState_) throw Error("This state machine always has a state");
        asked_.push_back(state);
        // For example, a listener told of B asks for C: C is queued and this inner call returns
        // with B still current. The outer loop then changes to C.
        if (changing_) return;
        std::exception_ptr error;
        while (!asked_.empty()) {
            const T target = asked_.front();
            // Taken out before the change, because OnEntered may call SetCurrentState again and
            // that inner loop must not find this target.
            asked_.erase(asked_.begin());
            try {
                Change(target);
            } catch (...) {
                // Change leaves the flag set when a notice throws, and with it set later requests
                // would be queued but not run. The first error is kept and rethrown once the queue
                // is empty.
                changing_ = false;
                if (!error) error = std::current_exception();
            }
        }
        if (error) std::rethrow_exception(error);
    }

    // Seconds that the slowest behaviour needs to present the current state.
    float MaxBehaviourDuration() { return behaviours_.Empty() ? 0 : behaviours_.MaxDuration(GetStateHash(current_)); }

    void RegisterBehaviour(IStateBehaviour& behaviour) final {
        behaviours_.Register(behaviour, GetStateHash(current_));
    }
    void UnregisterBehaviour(IStateBehaviour& behaviour) final {
        behaviours_.Unregister(behaviour, GetStateHash(current_));
    }
    const std::vector<std::string>& GetSupportedStates() const final { return names_; }

protected:
    StateMachine(bool notifyWhenSameState, T initialState)
        : current_(initialState), notifyWhenSameState_(notifyWhenSameState) {}

    void NameState(T state, const std::string& name) {
        if (FindHash(state)) throw Error("State \"" + name + "\" is named twice");
        // Two states may share a name and then have the same hash; the list shows the name once.
        if (std::ranges::find(names_, name) == names_.end()) names_.push_back(name);
        hashes_.emplace_back(state, GenerateNameHash(name));
    }

    int GetStateHash(T state) const {
        if constexpr (std::is_pointer_v<T>)
            if (!state) return 0;
        if (const int* hash = FindHash(state)) return *hash;
        throw Error("The state machine doesn't know this state");
    }

    virtual void OnLeft(T) {}     // called after all followers were notified
    virtual void OnEntered(T) {}  // called last: a change requested here runs at once

private:
    void Change(T target) {
        if (!notifyWhenSameState_ && target == current_) return;
        changing_ = true;
        previous_ = current_;
        next_ = target;
        // Without behaviours no hash is looked up, so a state without a name can be entered here.
        if (behaviours_.Empty()) {
            current_ = target;
        } else {
            StateBehaviours::Notice notice(behaviours_);
            // During Exit, CurrentState is still the old state while NextState is already the
            // target.
            notice.Exit(GetStateHash(current_));
            current_ = target;
            notice.Enter(GetStateHash(current_));
        }
        onStateChanged();
        OnLeft(previous_);
        // Cleared before OnEntered, which may thus change the state again. next_ still holds this
        // change's target, because requests made up to here were only queued.
        changing_ = false;
        OnEntered(next_);
    }

    const int* FindHash(T state) const {
        for (const auto& [known, hash] : hashes_)
            if (known == state) return &hash;
        return nullptr;
    }

    // Until the first change, next_ and previous_ are null for pointers and zero for enums.
    T current_, next_{}, previous_{};
    StateBehaviours behaviours_;
    std::vector<std::string> names_;
    std::vector<std::pair<T, int>> hashes_;
    std::vector<T> asked_;
    bool notifyWhenSameState_, changing_ = false;
};

}  // namespace Corvane
