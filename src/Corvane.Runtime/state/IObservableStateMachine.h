#pragma once

#include <string>
#include <vector>

#include "base/Signal.h"

namespace Corvane {

// Shows the states of a machine: plays a clip, sets a material, switches children. It knows states by name hash only.
class IStateBehaviour {
public:
    virtual ~IStateBehaviour() = default;
    // seconds that it needs to present the state; 0 when it has nothing for it
    virtual float GetDuration(int stateHash) = 0;
    virtual void OnEnterState(int stateHash) = 0;
    virtual void OnExitState(int stateHash) = 0;
};

class IObservableStateMachine {
public:
    virtual ~IObservableStateMachine() = default;

    Signal<> onStateChanged;

    // The behaviour gets the current state at once. It must be removed before it is destroyed.
    virtual void RegisterBehaviour(IStateBehaviour& behaviour) = 0;
    virtual void UnregisterBehaviour(IStateBehaviour& behaviour) = 0;
    virtual const std::vector<std::string>& GetSupportedStates() const = 0;  // names, each once
};

// The owner of a machine that behaviours on its object or below may follow.
class IStateMachineDriver {
public:
    virtual ~IStateMachineDriver() = default;
    virtual IObservableStateMachine* StateMachine() = 0;  // null while there is none
};

}  // namespace Corvane
