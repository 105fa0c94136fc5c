#pragma once

#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneObject.h"

namespace Korrund {

// The knob of a joystick. While it is disabled, touches pass through it.
class OnScreenStick : public Corvane::Component {
public:
    float movementRange = 50;  // maximum distance of the knob, in units of its parent

    Corvane::Vec2 Value() const { return value_; }  // a vector of at most length 1

    void Enabled() { TakeTouches(true); }
    void Disabled();
    void OnPointerDown(Corvane::PointerEvent& event) { pointerDownPos_ = InParent(event); }
    void OnDrag(Corvane::PointerEvent& event);
    void OnPointerUp(Corvane::PointerEvent&) { Deflect({}); }

private:
    Corvane::Vec2 InParent(const Corvane::PointerEvent& event) const;
    void Deflect(Corvane::Vec2 way);
    void TakeTouches(bool takes);

    Corvane::Vec2 value_, pointerDownPos_;
};

}  // namespace Korrund
