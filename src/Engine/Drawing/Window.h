#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Geometry.h"

namespace Corvane {

// Keys that do something else than writing text. Letters count only together with `command`.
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
    A,
    C,
    V,
    X
};

struct InputEvent {
    enum class Kind : std::uint8_t { Press, Move, Release, Wheel, KeyDown, Text };

    Kind kind{};
    int pointer = 0;  // 0 for the mouse, else the finger
    Vec2 point{};     // in screen pixels from the lower left corner
    Vec2 wheel{};     // notches, up and right
    Key key = Key::None;
    bool shift = false, command = false;  // Ctrl, or Cmd where that is the custom
    std::string text{};
};

// The program's window, or on a machine without a display a picture of the same size.
class Window {
public:
    struct Options {
        std::string title = "Mirevale";
        int width = 1080, height = 1920;
        bool headless = false;
    };
    static void Open(const Options& options);  // throws an Error when there is no way to draw
    static void Close();
    static bool IsOpen();

    // What has come in since the last call. Notices of the system go to Engine::Pause, Focus and Quit meanwhile.
    static std::vector<InputEvent> TakeInput();

    // Ends a frame: brings the picture to the display when it changed or the system asks for it.
    static void Show(bool changed);

    static void ShowKeyboard(bool show);  // text events come only while it is shown
    static std::string Clipboard();
    static void SetClipboard(std::string_view text);
};

}  // namespace Corvane
