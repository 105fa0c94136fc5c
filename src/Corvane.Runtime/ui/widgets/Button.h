#pragma once

#include "Corvane.Runtime/foundation/VisualEvent.h"
#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Routine.h"

namespace Corvane {

ENUM(ButtonState, normal, pressed, disabled)

// The button of all screens. State behaviours below it give each state its look; visual event handlers answer
// "Button.onClick" after the listeners of onClick. Its ButtonFace shows the press; without one, the whole button moves.
class Button : public PlainButton, public IStateMachineDriver, public IVisualEventEmitter {
public:
    EnumStateMachine<ButtonState>* StateMachine() override { return &stateMachine_; }
    std::vector<std::string> GetEventNames() const override;

    void Disabled();

protected:
    void StateChanged() override;
    void Clicked() override;

private:
    void GoDown(bool down);

    EnumStateMachine<ButtonState> stateMachine_{"Button", true, ButtonState::normal};
    bool isDown_ = false, hasMoved_ = false;
    RoutineHandle moving_;
};

}  // namespace Corvane
