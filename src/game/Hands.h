#pragma once

#include <string>

#include "Engine/Drawing/Window.h"
#include "Engine/Routine.h"

// What steps are put together from. Each ends when the game has been told.
namespace Korrund {

Corvane::Routine TapAt(Corvane::Vec2 point);
Corvane::Routine DragBetween(Corvane::Vec2 from, Corvane::Vec2 to, double seconds);

Corvane::Routine PressKey(Corvane::Key key);
Corvane::Routine TypeText(std::string text);  // as a keyboard does: for each character its key, then its text

}  // namespace Korrund
