#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Geometry.h"

namespace Corvane {

// A key of the keyboard. Typed text comes as a separate event: in a text field, letters count as keys only with
// `command`.
enum class Key : std::uint8_t {
    None,
    Back,
    Enter,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Tab,
    A = 'a',
    C = 'c',
    V = 'v',
    X = 'x'
};

// The key that writes a character of ASCII: KeyOf('1').
constexpr Key KeyOf(char character) {
    if (character >= 'A' && character <= 'Z') return static_cast<Key>(character - 'A' + 'a');
    return character >= ' ' && character <= '~' ? static_cast<Key>(character) : Key::None;
}

struct InputEvent {
    // Cancel: the system takes all pointers away; no Release follows.
    enum class Kind : std::uint8_t { Press, Move, Release, Cancel, Wheel, RightClick, KeyDown, Text };

    Kind kind{};
    int pointer = 0;  // 0 for the mouse, else the finger
    Vec2 point{};     // in screen pixels from the lower left corner
    Vec2 wheel{};     // notches, up and right
    Key key = Key::None;
    bool shift = false, command = false;  // Ctrl, or Cmd where that is the custom
    bool alt = false;
    std::string text{};
};

// The program's window, or on a machine without a display a picture of the same size. In one that is wider than 3:4 the
// screen is a column of 3:4 in its middle.
class Window {
public:
    struct Options {
        std::string title = "Mirevale";
        int width = 1080, height = 1920;
        bool headless = false;
    };
    static void Open(const Options& options);  // throws an Error when there is no display, or no way to draw
    static void Close();
    static bool IsOpen();
    static void KeepScreenAwake(bool awake);  // off: the system may dim the screen
    static bool IsMinimised();
    static int Width();  // width of the window in pixels, with the areas beside the screen
    static void Minimise();

    // The input events since the last call. Notices of the system go straight to Engine::Pause, Focus and Quit.
    static std::vector<InputEvent> TakeInput();

    // Ends a frame: brings the picture to the display when it changed or the system asks for it.
    static void Show(bool changed);

    static void ShowKeyboard(bool show);  // text events come only while it is shown
    static std::string Clipboard();
    static void SetClipboard(std::string_view text);
};

}  // namespace Corvane
