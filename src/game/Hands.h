#pragma once

#include <string>

#include "Engine/Drawing/Window.h"
#include "Engine/Routine.h"

// Routines of which steps consist. Each ends when the game has handled the input.
namespace Korrund {

Routine TapAt(Vec2 point);
Routine DragBetween(Vec2 from, Vec2 to, double seconds);

Routine PressKey(Key key);
Routine TypeText(std::string text);  // types like a keyboard: a key event and a text event for each character

}  // namespace Korrund
