#pragma once

#include "Corvane.Runtime/state/IObservableStateMachine.h"
#include "Engine/Component.h"

namespace Corvane {

// Follows the state machine of the nearest view or widget from here upwards, as long as it is switched on.
class StateBehaviour : public Component, public IStateBehaviour {
public:
    Ref<Component> driver;  // whose machine it follows; found when it isn't set

    void Enabled();
    void Disabled();

protected:
    virtual void OnWillRegister() {}
    IStateMachineDriver* Driver() const;
};

}  // namespace Corvane
