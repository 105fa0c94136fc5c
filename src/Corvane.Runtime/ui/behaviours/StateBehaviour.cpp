/*
 * Finds a state machine through its driver when switched on and registers there until it is
 * switched off; without a machine it does nothing.
 */
#include "Corvane.Runtime/ui/behaviours/StateBehaviour.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

IStateMachineDriver* StateBehaviour::Driver() const {
    return dynamic_cast<IStateMachineDriver*>(driver.Get());
}

void StateBehaviour::Enabled() {
    if (!Driver()) driver = dynamic_cast<Component*>(Object().GetInParents<IStateMachineDriver>());
    IObservableStateMachine* const machine = Driver() ? Driver()->StateMachine() : nullptr;
    if (!machine) return;
    // Runs before registration, so that a subclass has its data ready when the machine first calls
    // it.
    OnWillRegister();
    machine->RegisterBehaviour(*this);
}

void StateBehaviour::Disabled() {
    IObservableStateMachine* const machine = Driver() ? Driver()->StateMachine() : nullptr;
    if (machine) machine->UnregisterBehaviour(*this);
}

ELEMENT(StateBehaviour).Value("driver", &StateBehaviour::driver);

}  // namespace Corvane
