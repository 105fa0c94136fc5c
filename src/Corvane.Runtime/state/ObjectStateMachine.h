#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "Corvane.Runtime/state/StateMachine.h"
#include "base/TypeName.h"

namespace Corvane {

template <class C>
class ObjectStateMachine;

// A state with code of its own. C is the object that all states of a machine work on: the application object, a view.
template <class C>
class ObjectState {
public:
    ObjectState() = default;
    explicit ObjectState(std::string name) : name_(std::move(name)) {}
    virtual ~ObjectState() = default;
    ObjectState(const ObjectState&) = delete;
    ObjectState& operator=(const ObjectState&) = delete;

    virtual std::string Name() const { return name_.empty() ? TypeName(typeid(*this)) : name_; }
    virtual void OnInitialized() {}  // called once, when it is added; other states can be found already
    virtual void Begin() {}
    virtual void Update(float /*seconds*/) {}
    virtual void End() {}

protected:
    ObjectStateMachine<C>& Machine() const { return *machine_; }
    C& Context() const { return *context_; }

private:
    friend class ObjectStateMachine<C>;
    std::string name_;
    ObjectStateMachine<C>* machine_ = nullptr;
    C* context_ = nullptr;
};

// A machine with one object for each state class. A change from A to B first notifies behaviours and listeners (who see
// B as the current state), then calls A.End(), then B.Begin().
template <class C>
class ObjectStateMachine : public StateMachine<ObjectState<C>*> {
public:
    using State = ObjectState<C>;

    // The initial state begins within the constructor, before the owner can hold the machine.
    ObjectStateMachine(C& context, const std::vector<std::shared_ptr<State>>& states, bool notifyWhenSameState,
                       std::shared_ptr<State> initialState)
        : StateMachine<State*>(notifyWhenSameState, initialState.get()), context_(context) {
        for (const auto& state : states) AddState(state);
        if (!initialState) return;
        if (std::ranges::find(states, initialState) == states.end()) AddState(initialState);
        initialState->Begin();
    }

    void AddState(std::shared_ptr<State> state) {
        State& added = *state;
        if (!states_.try_emplace(typeid(added), std::move(state)).second)
            throw Error("The state machine has a state of class " + TypeName(typeid(added)) + " already");
        this->NameState(&added, added.Name());
        added.machine_ = this;
        added.context_ = &context_;
        added.OnInitialized();
    }

    template <class S>
    S& GetState() const {
        const auto found = states_.find(typeid(S));
        if (found == states_.end()) throw Error("No state of class " + TypeName(typeid(S)) + " was added");
        return static_cast<S&>(*found->second);
    }

    template <class S>
    S& ChangeState() {
        S& state = GetState<S>();
        this->SetCurrentState(&state);
        return state;
    }

    void Update(float seconds) {
        if (State* current = this->CurrentState()) current->Update(seconds);
    }

private:
    void OnLeft(State* state) override {
        if (state) state->End();
    }
    void OnEntered(State* state) override {
        if (state) state->Begin();
    }

    C& context_;
    std::unordered_map<std::type_index, std::shared_ptr<State>> states_;
};

}  // namespace Corvane
