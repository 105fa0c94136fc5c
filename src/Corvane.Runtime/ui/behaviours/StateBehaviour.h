#pragma once

#include "Corvane.Runtime/state/IObservableStateMachine.h"
#include "Engine/Component.h"

namespace Corvane {

// Follows the state machine of the nearest view or widget above, while it is switched on.
class StateBehaviour : public Component, public IStateBehaviour {
public:
    Ref<Component> driver;  // owner of the machine; looked for when it isn't set

    void Enabled();
    void Disabled();

protected:
    virtual void OnWillRegister() {}
    IStateMachineDriver* Driver() const;
};

}  // namespace Corvane
