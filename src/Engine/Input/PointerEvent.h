#pragma once

#include "Engine/Camera.h"
#include "Engine/SceneObject.h"

namespace Corvane {

// What lies under a point of the screen.
struct PointerHit {
    Ref<SceneObject> object;
    Ref<Camera> camera;  // through which it is seen; null on an overlay
};

// One pointer, from its first event until it is lifted or gone. All handlers get the same event and may change it: a
// handler that sets `press`, `drag` or `hover` hands the rest of the gesture to another object.
struct PointerEvent {
    int pointer = 0;  // 0 for the mouse, else the finger

    Vec2 position;  // in screen pixels from the lower left corner, as all that follows
    Vec2 delta;     // since the last step
    Vec2 pressPosition;
    Vec2 wheel;  // notches, right and up

    PointerHit hit;       // under it now
    PointerHit pressHit;  // under it when it was pressed

    Ref<SceneObject> hover;  // the object that was entered last
    Ref<SceneObject> press;  // the object that gets the end of the press
    Ref<SceneObject> drag;   // the object that gets the drag
    Ref<SceneObject> taker;  // the first object that took the press: it gets the click, even after handing the press on
    bool pressed = false;
    bool dragging = false;
    bool canClick = false;     // the press may still become a click
    bool useThreshold = true;  // a drag begins only at some distance from the press

    // The objects that were entered, from the one that was hit upwards.
    std::vector<Ref<SceneObject>> entered;
};

}  // namespace Corvane
