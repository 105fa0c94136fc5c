#pragma once

#include "Engine/Camera.h"
#include "Engine/SceneObject.h"

namespace Corvane {

// What lies under a point of the screen.
struct PointerHit {
    Ref<SceneObject> object;
    Ref<Camera> camera;  // through which it is seen; null on an overlay
};

// One pointer, from the moment it shows up until it is lifted or gone. All handlers get the same event and may change
// it: who gives `press`, `drag` or `hover` another object hands the rest of the gesture on to that one.
struct PointerEvent {
    int pointer = 0;  // 0 for the mouse, else the finger

    Vec2 position;  // in screen pixels from the lower left corner, as all that follows
    Vec2 delta;     // since the last step
    Vec2 pressPosition;
    Vec2 wheel;  // notches, right and up

    PointerHit hit;       // under it now
    PointerHit pressHit;  // under it when it was pressed

    Ref<SceneObject> hover;  // was entered last
    Ref<SceneObject> press;  // took the press and gets its end
    Ref<SceneObject> drag;   // gets the drag
    Ref<SceneObject> taker;  // took the press first: gets the click, even when it handed the press on
    bool pressed = false;
    bool dragging = false;
    bool canClick = false;     // the press may still become a click
    bool useThreshold = true;  // a drag begins only some way off the press

    // The objects that know of this pointer, from the one that was hit upwards.
    std::vector<Ref<SceneObject>> entered;
};

}  // namespace Corvane
