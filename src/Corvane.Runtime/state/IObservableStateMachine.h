#pragma once

#include <string>
#include <vector>

#include "base/Signal.h"

namespace Corvane {

// Shows the states of a machine: plays a clip, sets a material, switches children. It knows states by name hash only.
class IStateBehaviour {
public:
    virtual ~IStateBehaviour() = default;
    virtual float GetDuration(int stateHash) = 0;  // seconds to present that state; 0 when it does nothing for it
    virtual void OnEnterState(int stateHash) = 0;
    virtual void OnExitState(int stateHash) = 0;
};

class IObservableStateMachine {
public:
    virtual ~IObservableStateMachine() = default;

    Signal<> onStateChanged;

    // The behaviour is told the current state at once. It must leave before it goes.
    virtual void RegisterBehaviour(IStateBehaviour& behaviour) = 0;
    virtual void UnregisterBehaviour(IStateBehaviour& behaviour) = 0;
    virtual const std::vector<std::string>& GetSupportedStates() const = 0;  // names, each once
};

// Who owns a machine that behaviours on its object or below may follow.
class IStateMachineDriver {
public:
    virtual ~IStateMachineDriver() = default;
    virtual IObservableStateMachine* StateMachine() = 0;  // null while there is none
};

}  // namespace Corvane
