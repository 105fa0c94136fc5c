#include "Corvane.Runtime/ui/widgets/Button.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

constexpr std::string_view clickEvent = "Button.onClick";

}  // namespace

std::vector<std::string> Button::GetEventNames() const {
    return {std::string(clickEvent)};
}

void Button::StateChanged() {
    switch (GetState()) {
        case State::Normal:
            stateMachine_.SetCurrentState(ButtonState::normal);
            break;
        case State::Pressed:
            stateMachine_.SetCurrentState(ButtonState::pressed);
            break;
        case State::Disabled:
            stateMachine_.SetCurrentState(ButtonState::disabled);
            break;
    }
    PlainButton::StateChanged();
}

void Button::Clicked() {
    PlainButton::Clicked();
    VisualEvent(Object(), clickEvent).Execute();
}

ELEMENT(Button).Like("PlainButton");

}  // namespace Corvane
