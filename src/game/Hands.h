#pragma once

#include <string>

#include "Engine/Drawing/Window.h"
#include "Engine/Routine.h"

// Routines of which steps consist. Each ends when the game has handled the input.
namespace Korrund {

Corvane::Routine TapAt(Corvane::Vec2 point);
Corvane::Routine DragBetween(Corvane::Vec2 from, Corvane::Vec2 to, double seconds);

Corvane::Routine PressKey(Corvane::Key key);
Corvane::Routine TypeText(std::string text);  // types like a keyboard: a key event and a text event for each character

}  // namespace Korrund
