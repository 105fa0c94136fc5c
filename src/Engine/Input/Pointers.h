#pragma once

#include <vector>

#include "Engine/Input/PointerEvent.h"

namespace Corvane {

// Turns pointer movements into calls of the components' pointer members (Engine/Messages.h). Input uses it for the
// device's mouse and fingers; code with pointers of its own keeps a PointerEvent and calls the same steps.
class Pointers {
public:
    // All hits under that point, topmost first; none outside the screen.
    static void FindHits(Vec2 screen, std::vector<PointerHit>& hits);
    static PointerHit FindHit(Vec2 screen);

    // Moves the pointer: objects are left and entered, and a dragged object follows.
    static void Move(PointerEvent& event, Vec2 position);
    static void Update(PointerEvent& event);  // the same, for the position and delta that the event has
    static void Press(PointerEvent& event);
    static void Release(PointerEvent& event);  // sends up, then click or drop, then the end of the drag
    static void Cancel(PointerEvent& event);   // sends up and the end of the drag, but neither click nor drop
    static void Leave(PointerEvent& event);    // the finger has left the screen: leaves all entered objects

    // Calls one handler on all active components of the object. Returns false when none has it.
    static bool Send(SceneObject& object, PointerHandlers::Handler PointerHandlers::*handler, PointerEvent& event);
    // The nearest object from here upwards that has an active component with that handler; null when there is none.
    static SceneObject* FindHandler(SceneObject* from, PointerHandlers::Handler PointerHandlers::*handler);

    static bool IsPressed(int pointer);

    // The distance from the press at which a drag begins, in screen pixels.
    static float DragThreshold();

    static void Reset();
};

}  // namespace Corvane
