/*
 * Translates the state of the engine's button into a state machine, a press movement and a visual
 * event. StateChanged drives the first two, and Clicked raises the event once the base class has
 * handled the click. The movement is a vertical shift of the whole object, which Disabled takes
 * back.
 */
#include "Corvane.Runtime/ui/widgets/Button.h"

#include "Corvane.Runtime/ui/theme/ButtonFace.h"
#include "Engine/Animation/Glide.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

constexpr std::string_view clickEvent = "Button.onClick";
constexpr float pressDepth = 8;

// Changes only y, so a shift in the other directions survives the press.
void SetHeight(SceneObject& object, float height) {
    const Vec3 shift = object.Place().Shift();
    object.Place().SetShift({shift.x, height, shift.z});
}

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
    GoDown(GetState() == State::Pressed);
    PlainButton::StateChanged();
}

void Button::GoDown(bool down) {
    // A change between normal and disabled keeps isDown_ as it is and so starts no movement.
    if (down == isDown_ || !IsActive() || Object().Get<ButtonFace>()) return;
    isDown_ = down;
    hasMoved_ = true;
    moving_.Stop();
    // The way begins at the present height: a release before the bottom is reached rises from
    // there, not from the full depth.
    const auto show = [this, from = Object().Place().Shift().y, to = down ? -pressDepth : 0](float part) {
        SetHeight(Object(), from + (to - from) * part);
    };
    moving_ = StartRoutine(Glide(show, down ? 0.05f : 0.16f, down ? Ease::Out : Ease::Back));
}

void Button::Disabled() {
    PlainButton::Disabled();
    isDown_ = false;
    // Only a button that has moved is put back, so a height that something else gave to another
    // button stays.
    if (std::exchange(hasMoved_, false)) SetHeight(Object(), 0);
}

void Button::Clicked() {
    PlainButton::Clicked();
    VisualEvent(Object(), clickEvent).Execute();
}

ELEMENT(Button).Like("PlainButton");

}  // namespace Corvane
