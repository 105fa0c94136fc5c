#pragma once

#include "Corvane.Runtime/foundation/VisualEvent.h"
#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Engine/Input/Selectable.h"

namespace Corvane {

ENUM(ButtonState, normal, pressed, disabled)

// The button of all screens. State behaviours below it give each state its look, and visual event handlers answer the
// click "Button.onClick" after the listeners of onClick.
class Button : public PlainButton, public IStateMachineDriver, public IVisualEventEmitter {
public:
    EnumStateMachine<ButtonState>* StateMachine() override { return &stateMachine_; }
    std::vector<std::string> GetEventNames() const override;

protected:
    void StateChanged() override;
    void Clicked() override;

private:
    EnumStateMachine<ButtonState> stateMachine_{"Button", true, ButtonState::normal};
};

}  // namespace Corvane
