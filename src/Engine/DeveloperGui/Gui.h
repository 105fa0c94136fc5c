#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Geometry.h"
#include "base/Signal.h"

namespace Corvane {

// Windows for developers, with buttons, texts and lines, built by code in each frame. They cover everything else, and
// pointers don't pass through them. Connect to Pass() and draw from its callback; the other operations may be called
// only from there.
class Gui {
public:
    static Signal<>& Pass();

    // `area` is in pixels from the lower left corner of the screen. `owner` tells windows of the same title apart; of
    // two that overlap, the one with the higher order lies in front.
    static void Window(const void* owner, const std::string& title, const Rect& area, int order,
                       const std::function<void()>& content);
    // In a window, from the top down.
    static bool Button(const std::string& label, float minimumHeight = 0);  // true in the frame in which it is tapped
    static void Label(std::string_view text);

    // Straight on the screen, behind all windows. The text is bold, begins in the upper left corner of its area and is
    // cut off at its edges.
    static void Text(std::string_view text, const Rect& area, Color color, float size);
    // Between two points of the world, as the main camera sees them.
    static void Line(Vec3 start, Vec3 end, Color color);

    static void Frame();  // by the frame loop, before drawing
    static void Reset();
};

}  // namespace Corvane
