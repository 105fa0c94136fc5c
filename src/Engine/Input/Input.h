#pragma once

#include "Engine/Drawing/Window.h"
#include "Engine/Ref.h"

namespace Corvane {

// Has the keyboard: a text field.
class KeyTarget {
public:
    virtual ~KeyTarget() = default;
    virtual void OnInput(const InputEvent& event) = 0;  // a key or a text
    virtual void OnFocusLost() = 0;
};

// Mouse, fingers and keys of the device. Once a frame, before everything else, what has come in is handed on in its
// order: pointers to what lies under them, keys to who has the focus.
class Input {
public:
    // As if it came from the device, with the next frame. Tests and steps files lead the game with this.
    static void Feed(InputEvent event);

    // The first finger that is down, else the mouse.
    static bool IsPressed();
    static bool WasPressed();              // in this frame
    static const InputEvent& LastPress();  // with the keys that were held
    static Vec2 Position();                // stays where the last finger was lifted

    // In this frame. Keys don't count while somebody has the focus.
    static bool BackPressed();
    static bool KeyPressed(Key key);  // KeyOf('1')
    static bool RightClicked();       // at Position()

    // Null takes the keyboard away. A press on anything else than the target's object does so too.
    static void SetFocus(Ref<KeyTarget> target);
    static KeyTarget* Focus();

    // Off: nothing but the back key comes through, and what is pressed ends without a click.
    static void SetOn(bool on);

    // Off: a finger that comes down while another is down doesn't count, until it is lifted. On at first.
    static void SetMultiTouch(bool on);

    static void Step();  // by the frame loop
    static void Reset();
};

}  // namespace Corvane
