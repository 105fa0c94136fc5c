/*
 * Turns the drag of a finger into a vector of at most length 1 and moves the knob along. The press
 * stores its point in the parent's coordinates, drags deflect the knob relative to it, and release
 * or disabling centres it.
 */
#include "Tovrenn.Runtime/match/widgets/OnScreenStick.h"

#include "Corvane.Runtime/ui/pointer/RaycastTarget.h"
#include "Engine/Camera.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"

namespace Korrund {

// Resets the stick, because a disabled component isn't notified when the finger is lifted.
void OnScreenStick::Disabled() {
    TakeTouches(false);
    Deflect({});
}

void OnScreenStick::OnDrag(PointerEvent& event) {
    const Vec2 way = InParent(event) - pointerDownPos_;
    // With a range of 50, a way of (60, 80) is shortened to (30, 40), and Value() gives (0.6,
    // 0.8).
    Deflect(way.Length() > movementRange ? way * (movementRange / way.Length()) : way);
}

Vec2 OnScreenStick::InParent(const PointerEvent& event) const {
    return ScreenToElement(Object().Parent()->Place(), event.position, event.pressHit.camera.Get()).value_or(Vec2());
}

void OnScreenStick::Deflect(Vec2 way) {
    Object().Place().SetShift({way.x, way.y, 0});
    value_ = way / movementRange;
}

void OnScreenStick::TakeTouches(bool takes) {
    if (auto* target = Object().Get<RaycastTarget>()) target->raycastTarget = takes;
}

ELEMENT(OnScreenStick).With<RaycastTarget>().Value("movementRange", &OnScreenStick::movementRange);

}  // namespace Korrund
