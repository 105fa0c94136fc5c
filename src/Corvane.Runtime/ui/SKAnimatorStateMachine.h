#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>

#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/state/StateBehaviours.h"
#include "Engine/Animation/Animator.h"
#include "base/Error.h"
#include "base/Signal.h"
#include "base/TypeName.h"

namespace Corvane {

template <class C>
class SKAnimatorStateMachine;

// Code that runs while an animator plays the state of the same name. C is the object that all states of a machine work
// on: a view, a chest slot.
template <class C>
class SKAnimatorState {
public:
    SKAnimatorState() = default;  // without an animator state: Update runs every frame
    // "Base Layer.Opening" is the state Opening of the animator's first layer.
    explicit SKAnimatorState(std::string_view animatorStateName) {
        const std::size_t dot = animatorStateName.find('.');
        if (dot != 0 && dot != std::string_view::npos) animatorStateName.remove_prefix(dot + 1);
        name_ = animatorStateName;
        hash_ = GenerateNameHash(animatorStateName);
    }
    explicit SKAnimatorState(int animatorStateHash) : hash_(animatorStateHash) {}
    virtual ~SKAnimatorState() = default;
    SKAnimatorState(const SKAnimatorState&) = delete;
    SKAnimatorState& operator=(const SKAnimatorState&) = delete;

    std::string Name() const { return name_.empty() && !hash_ ? TypeName(typeid(*this)) : name_; }
    int AnimatorStateHash() const { return hash_; }

    virtual void OnInitialized() {}  // called once, when it is added
    virtual void Begin() {}
    virtual void Reason() {}  // called every frame, to change to another state
    virtual void Update(float /*seconds*/, const AnimatorState& /*played*/) {}
    virtual void End() {}

protected:
    SKAnimatorStateMachine<C>& Machine() const { return *machine_; }
    C& Context() const { return *context_; }

private:
    friend class SKAnimatorStateMachine<C>;
    std::string name_;
    int hash_ = 0;
    SKAnimatorStateMachine<C>* machine_ = nullptr;
    C* context_ = nullptr;
};

// A machine with one object for each state class. A change from A to B calls A.End(), notifies behaviours of the exit,
// calls B.Begin(), notifies behaviours of the entry, then listeners. Changes made by B.Begin() are finished first; the
// following notices name the state that is current then.
template <class C>
class SKAnimatorStateMachine {
public:
    using State = SKAnimatorState<C>;
    using StateClass = std::type_index;
    using StatePtr = std::unique_ptr<State>;

    Signal<> onStateChanged;

    // The initial state begins within the constructor. The animator may be null; `behaviours` belong to the machine's
    // owner.
    SKAnimatorStateMachine(Ref<Animator> animator, C& context, StatePtr initialState,
                           std::optional<StateClass> next = {}, StateBehaviours* behaviours = nullptr)
        : animator_(std::move(animator)), context_(context), behaviours_(behaviours) {
        const State& initial = AddState(std::move(initialState), next);
        current_ = states_.at(typeid(initial)).state;
        current_->Begin();
        if (behaviours_) StateBehaviours::Notice(*behaviours_).Enter(current_->AnimatorStateHash());
    }

    // `next` is the state that Next() changes to.
    State& AddState(StatePtr state, std::optional<StateClass> next = {}) {
        if (!state) throw Error("A state machine needs a state");
        State& added = *state;
        added.machine_ = this;
        added.context_ = &context_;
        added.OnInitialized();
        Entry& entry = states_[typeid(added)];
        entry.state = std::move(state);
        if (next) entry.next = next;
        return added;
    }

    State& CurrentState() const { return *current_; }
    const Ref<Animator>& GetAnimator() const { return animator_; }

    // Called once a frame by the owner.
    void Update(float seconds) {
        const AnimatorState played = animator_ ? animator_->State() : AnimatorState();
        const std::shared_ptr<State> state = current_;
        state->Reason();
        if (state != current_) return;
        if (!state->hash_ || state->hash_ == played.nameHash) state->Update(seconds, played);
    }

    void SwitchState(StateClass newState) {
        if (newState == typeid(*current_)) return;
        const auto found = states_.find(newState);
        if (found == states_.end()) throw Error("The state machine has no such state");
        current_->End();
        if (!behaviours_) {
            current_ = found->second.state;
            current_->Begin();
        } else {
            StateBehaviours::Notice notice(*behaviours_);
            notice.Exit(current_->AnimatorStateHash());
            current_ = found->second.state;
            current_->Begin();
            notice.Enter(current_->AnimatorStateHash());
        }
        onStateChanged();
    }
    // Returns null when another state is current afterwards.
    template <class S>
    S* ChangeState() {
        SwitchState(typeid(S));
        return dynamic_cast<S*>(current_.get());
    }
    void Next() {
        if (const auto next = states_.at(typeid(*current_)).next) SwitchState(*next);
    }

    // Seconds that the slowest behaviour needs to present that state.
    float GetBehaviourMaxDuration(int stateHash) const { return behaviours_ ? behaviours_->MaxDuration(stateHash) : 0; }

private:
    struct Entry {
        std::shared_ptr<State> state;
        std::optional<StateClass> next;
    };

    Ref<Animator> animator_;
    C& context_;
    StateBehaviours* behaviours_;
    std::shared_ptr<State> current_;  // keeps the running state alive until the next change, even when it was replaced
    std::unordered_map<StateClass, Entry> states_;
};

}  // namespace Corvane
