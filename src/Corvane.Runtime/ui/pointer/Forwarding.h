#pragma once

#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneFile/SceneEvent.h"

namespace Corvane {

// Hands a drag that begins on it to one of two other objects, by its first direction. This allows a list that scrolls
// sideways within one that scrolls up and down.
class DragForwarding : public Component {
public:
    Ref<SceneObject> verticalForward, horizontalForward;  // either may be missing

    void OnPossibleDrag(PointerEvent& event);  // goes to both objects: a touch stops a coasting list
    void OnBeginDrag(PointerEvent& event);
};

// Forwards all pointer events to another object.
class InteractionForwarder : public Component {
public:
    SceneEvent onClick;

    // With `findRaycastTarget` they go to the first active RaycastTarget in or below the target.
    void SetTarget(SceneObject* target, bool findRaycastTarget);
    SceneObject* GetTarget();  // null: events are dropped

    void OnPointerEnter(PointerEvent& event);
    void OnPointerExit(PointerEvent& event);
    void OnPointerDown(PointerEvent& event);
    void OnPointerUp(PointerEvent& event);
    void OnPointerClick(PointerEvent& event);
    void OnBeginDrag(PointerEvent& event);
    void OnDrag(PointerEvent& event);
    void OnEndDrag(PointerEvent& event);

private:
    using Handler = PointerHandlers::Handler PointerHandlers::*;
    // Forwards an event; `role` is the member of PointerEvent that the target takes over.
    bool Forward(PointerEvent& event, Handler handler, Ref<SceneObject> PointerEvent::*role = nullptr);

    Ref<SceneObject> target_, validSubTarget_;
    bool findRaycastTarget_ = false;
};

// Sends a signal when a finger is lifted from it.
class EventCatcher : public Component {
public:
    SceneEvent onPointerUpEvent, onDragEnd;

    void OnPointerDown(PointerEvent&) {}  // takes the press: only then does OnPointerUp come here
    void OnPointerUp(PointerEvent&) { onPointerUpEvent(); }
    void OnEndDrag(PointerEvent&) { onDragEnd(); }
};

}  // namespace Corvane
