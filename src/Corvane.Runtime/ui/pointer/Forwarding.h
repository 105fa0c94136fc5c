#pragma once

#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneFile/SceneEvent.h"

namespace Corvane {

// Hands a drag that begins on it to one of two other objects, by its first direction: the way to have a list that
// scrolls sideways in one that scrolls up and down.
class DragForwarding : public Component {
public:
    Ref<SceneObject> verticalForward, horizontalForward;  // either may be missing

    void OnPossibleDrag(PointerEvent& event);  // both hear of it: a touch stops a list that coasts
    void OnBeginDrag(PointerEvent& event);
};

// Hands all that pointers do to it on to another object.
class InteractionForwarder : public Component {
public:
    SceneEvent onClick;

    // With `findRaycastTarget` it goes to the first active RaycastTarget in or below the target.
    void SetTarget(SceneObject* target, bool findRaycastTarget);
    SceneObject* GetTarget();  // null: what comes is dropped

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
    // Sends it on; `role` is what the target takes over in the gesture.
    bool Forward(PointerEvent& event, Handler handler, Ref<SceneObject> PointerEvent::*role = nullptr);

    Ref<SceneObject> target_, validSubTarget_;
    bool findRaycastTarget_ = false;
};

// Tells of fingers that are lifted from it.
class EventCatcher : public Component {
public:
    SceneEvent onPointerUpEvent, onDragEnd;

    void OnPointerDown(PointerEvent&) {}  // who doesn't take the press isn't told of its end
    void OnPointerUp(PointerEvent&) { onPointerUpEvent(); }
    void OnEndDrag(PointerEvent&) { onDragEnd(); }
};

}  // namespace Corvane
