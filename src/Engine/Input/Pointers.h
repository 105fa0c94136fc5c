#pragma once

#include <vector>

#include "Engine/Input/PointerEvent.h"

namespace Corvane {

// Turns what pointers do into calls of the components' pointer members (Engine/Messages.h). Input feeds it with the
// device's mouse and fingers; whoever makes pointers of their own keeps a PointerEvent and calls the same steps.
class Pointers {
public:
    // All that the player could mean by that point, topmost first; nothing outside the screen.
    static void FindHits(Vec2 screen, std::vector<PointerHit>& hits);
    static PointerHit FindHit(Vec2 screen);

    // Brings the pointer to a point: objects are left and entered, and what is dragged follows.
    static void Move(PointerEvent& event, Vec2 position);
    static void Update(PointerEvent& event);  // the same, for the position and delta that the event has
    static void Press(PointerEvent& event);
    static void Release(PointerEvent& event);  // up, click or drop, end of the drag
    static void Cancel(PointerEvent& event);   // up, but what it held goes back: neither click nor drop
    static void Leave(PointerEvent& event);    // the finger is off the screen: all that was entered is left

    // Calls one handler on all active components of the object. Answers whether there was one.
    static bool Send(SceneObject& object, PointerHandlers::Handler PointerHandlers::*handler, PointerEvent& event);
    // The nearest object from here upwards that has an active component with that handler; null when there is none.
    static SceneObject* FindHandler(SceneObject* from, PointerHandlers::Handler PointerHandlers::*handler);

    static bool IsPressed(int pointer);

    // How far from the press a drag begins, in screen pixels.
    static float DragThreshold();

    static void Reset();
};

}  // namespace Corvane
