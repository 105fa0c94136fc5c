#pragma once

#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneObject.h"

namespace Korrund {

// The knob of a joystick. While it is disabled, touches pass through it.
class OnScreenStick : public Component {
public:
    float movementRange = 50;  // maximum distance of the knob, in units of its parent

    Vec2 Value() const { return value_; }  // a vector of at most length 1

    void Enabled() { TakeTouches(true); }
    void Disabled();
    void OnPointerDown(PointerEvent& event) { pointerDownPos_ = InParent(event); }
    void OnDrag(PointerEvent& event);
    void OnPointerUp(PointerEvent&) { Deflect({}); }

private:
    Vec2 InParent(const PointerEvent& event) const;
    void Deflect(Vec2 way);
    void TakeTouches(bool takes);

    Vec2 value_, pointerDownPos_;
};

}  // namespace Korrund
