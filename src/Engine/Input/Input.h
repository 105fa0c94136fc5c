#pragma once

#include "Engine/Drawing/Window.h"
#include "Engine/Ref.h"

namespace Corvane {

// Receives the keyboard's events while it has the focus, for example a text field.
class KeyTarget {
public:
    virtual ~KeyTarget() = default;
    virtual void OnInput(const InputEvent& event) = 0;  // a key or a text
    virtual void OnFocusLost() = 0;
};

// Mouse, fingers and keys of the device. At the start of each frame, events are passed on in their order: pointers to
// the objects under them, keys to the component with the focus.
class Input {
public:
    // Adds an event, as if the device had sent it before the next frame. Tests and steps files use it.
    static void Feed(InputEvent event);

    // The first finger that is down, else the mouse.
    static bool IsPressed();
    static bool WasPressed();              // in this frame
    static const InputEvent& LastPress();  // with the modifier keys of that moment
    static Vec2 Position();                // of the pointer; stays where the last finger was lifted

    // In this frame. False while a component has the focus.
    static bool BackPressed();
    static bool KeyPressed(Key key);  // KeyOf('1')
    static bool RightClicked();       // at Position()

    // Null removes the focus. So does a press outside the target's object.
    static void SetFocus(Ref<KeyTarget> target);
    static KeyTarget* Focus();

    // Off: only the back key works, and a running press ends without a click.
    static void SetOn(bool on);

    // Off: a second finger is ignored until it is lifted. On by default.
    static void SetMultiTouch(bool on);

    static void Step();  // by the frame loop
    static void Reset();
};

}  // namespace Corvane
