/*
 * Passes pointer events on to other objects by sending them the same event. DragForwarding picks
 * one of two targets when a drag begins and names it in event.drag, which hands the drag over.
 * InteractionForwarder looks up its target anew for each event and, for some kinds, writes it into
 * the matching member of the event.
 */
#include "Corvane.Runtime/ui/pointer/Forwarding.h"

#include <cmath>

#include "Corvane.Runtime/ui/pointer/RaycastTarget.h"
#include "Engine/Input/Pointers.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void DragForwarding::OnPossibleDrag(PointerEvent& event) {
    // The direction isn't known yet, so event.drag stays as it is until OnBeginDrag().
    for (const Ref<SceneObject>& target : {verticalForward, horizontalForward})
        if (target) Pointers::Send(*target, &PointerHandlers::OnPossibleDrag, event);
}

void DragForwarding::OnBeginDrag(PointerEvent& event) {
    const Vec2 way = event.position - event.pressPosition;
    // Uses the whole way since the press: (30, 20) goes sideways, while a tie such as (20, 20)
    // goes to the vertical target. Without a horizontal target, sideways drags go to the vertical
    // one too, but there is no such fallback the other way round.
    const bool sideways = std::abs(way.x) > std::abs(way.y) && horizontalForward;
    const Ref<SceneObject> target = sideways ? horizontalForward : verticalForward;
    if (!target) return;
    event.drag = target;
    Pointers::Send(*target, &PointerHandlers::OnBeginDrag, event);
}

void InteractionForwarder::SetTarget(SceneObject* target, bool findRaycastTarget) {
    target_ = target;
    findRaycastTarget_ = findRaycastTarget;
    // Without this, GetTarget() could go on returning an object found below the previous target.
    validSubTarget_ = nullptr;
}

SceneObject* InteractionForwarder::GetTarget() {
    if (!findRaycastTarget_ || !target_) return target_.Get();
    // The object found stays in use while it is active, even if an earlier one in the search order
    // becomes active later. The search runs again only once it is gone or inactive.
    if (validSubTarget_ && validSubTarget_->IsActive()) return validSubTarget_.Get();
    validSubTarget_ = nullptr;
    for (RaycastTarget* found : target_->GetAllInChildren<RaycastTarget>())
        if (found->Object().IsActive()) {
            validSubTarget_ = &found->Object();
            break;
        }
    return validSubTarget_.Get();
}

bool InteractionForwarder::Forward(PointerEvent& event, Handler handler, Ref<SceneObject> PointerEvent::*role) {
    SceneObject* target = GetTarget();
    if (!target) return false;
    // Written before sending, so that the handler sees the target in its role and may still
    // replace it, as DragForwarding does with event.drag. If it were written afterwards, that
    // choice would be lost.
    if (role) event.*role = target;
    Pointers::Send(*target, handler, event);
    return true;
}

void InteractionForwarder::OnPointerEnter(PointerEvent& event) {
    Forward(event, &PointerHandlers::OnPointerEnter, &PointerEvent::hover);
}
void InteractionForwarder::OnPointerExit(PointerEvent& event) {
    // Without a role, the members of the event stay unchanged.
    Forward(event, &PointerHandlers::OnPointerExit);
}
void InteractionForwarder::OnPointerDown(PointerEvent& event) {
    Forward(event, &PointerHandlers::OnPointerDown, &PointerEvent::press);
}
void InteractionForwarder::OnPointerUp(PointerEvent& event) {
    Forward(event, &PointerHandlers::OnPointerUp);
}
void InteractionForwarder::OnPointerClick(PointerEvent& event) {
    // Signals after the target's own handler, and not at all when there is no target.
    if (Forward(event, &PointerHandlers::OnPointerClick)) onClick();
}
void InteractionForwarder::OnBeginDrag(PointerEvent& event) {
    Forward(event, &PointerHandlers::OnBeginDrag, &PointerEvent::drag);
}
void InteractionForwarder::OnDrag(PointerEvent& event) {
    Forward(event, &PointerHandlers::OnDrag, &PointerEvent::drag);
}
void InteractionForwarder::OnEndDrag(PointerEvent& event) {
    Forward(event, &PointerHandlers::OnEndDrag, &PointerEvent::drag);
}

ELEMENT(DragForwarding)
    .Value("verticalForward", &DragForwarding::verticalForward)
    .Value("horizontalForward", &DragForwarding::horizontalForward);
// "target" and "findIn" set the same field, so if both are given, the one applied last counts.
ELEMENT(InteractionForwarder)
    .Value("target", [](InteractionForwarder& to, Ref<SceneObject> target) { to.SetTarget(target.Get(), false); })
    .Value("findIn", [](InteractionForwarder& to, Ref<SceneObject> target) { to.SetTarget(target.Get(), true); })
    .Value("onClick", SceneEvent::Setter(&InteractionForwarder::onClick));
ELEMENT(EventCatcher)
    .Value("onPointerUpEvent", SceneEvent::Setter(&EventCatcher::onPointerUpEvent))
    .Value("onDragEnd", SceneEvent::Setter(&EventCatcher::onDragEnd));

}  // namespace Corvane
