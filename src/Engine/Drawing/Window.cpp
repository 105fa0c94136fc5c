/*
 * Opens an SDL window with an OpenGL ES context, turns SDL's events into input events and brings
 * the finished picture to the display. One static `os` holds everything the functions share, and
 * Close sets it back to its defaults. TakeInput gives each event first to HandleNotice and then to
 * Translate, so a single event can do both: minimising pauses the engine and also cancels the
 * pointers. ReadSize keeps the pixel sizes on which the conversion of points rests.
 */
#include "Engine/Drawing/Window.h"

#include <SDL.h>

#include "Engine/Drawing/Device.h"
#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/Screen.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {
namespace {

struct {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool headless = false;
    bool isAway = false;      // minimised: the game is paused, like on a phone that is locked
    // Also set when the size changes. Show clears it.
    bool uncovered = false;   // the system asks for the picture again
    bool keepsPress = false;  // see FollowsKeptPress
    // The whole window, while Screen::Width() covers only the column in its middle.
    int width = 0;            // pixels
} os;

// percent of the desktop's height; the title bar needs room too, and its height isn't known
constexpr int shareOfDesktop = 88;

// From a place in the window, 0 to 1 from its upper left corner, to pixels from the screen's lower left one.
Vec2 ShareToScreen(float x, float y) {
    // In a window of 1920 x 1080 the screen is 810 wide and the margin 555, so x = 0.5 gives 960 -
    // 555 = 405, the middle of the screen. Places left of the column get a negative x.
    const int margin = (os.width - Screen::Width()) / 2;
    return {x * static_cast<float>(os.width) - static_cast<float>(margin),
            (1 - y) * static_cast<float>(Screen::Height())};
}

Vec2 ToScreen(int x, int y) {
    int width = 1, height = 1;
    // Mouse positions come in window units, which differ from pixels on a high-DPI display.
    // Dividing by the window's size in the same units makes them shares.
    SDL_GetWindowSize(os.window, &width, &height);
    return ShareToScreen(static_cast<float>(x) / static_cast<float>(width),
                         static_cast<float>(y) / static_cast<float>(height));
}

void ReadSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(os.window, &width, &height);
    // Without a usable size the last one stays. A height of 1 is refused too, because 1 * 3 / 4 is
    // 0 and the screen would have no width.
    if (width > 0 && height > 1) {
        os.width = width;
        os.uncovered = true;
        Screen::SetSize(std::min(width, height * 3 / 4), height);
    }
    float dpi = 0;
    if (!os.headless && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(os.window), &dpi, nullptr, nullptr) == 0)
        Screen::SetDpi(dpi);
}

// Where SDL finds no display, it falls back on drivers that show nothing.
bool HasDisplay() {
    // Needs a started video system: before that SDL returns null, from which no string_view may be
    // made.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy" && driver != "evdev";
}

Key KeyOfCode(SDL_Keycode code) {
    switch (code) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            return Key::Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::Enter;
        case SDLK_BACKSPACE:
            return Key::Backspace;
        case SDLK_DELETE:
            return Key::Delete;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_UP:
            return Key::Up;
        case SDLK_DOWN:
            return Key::Down;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        case SDLK_TAB:
            return Key::Tab;
        default:
            // SDL gives keys without a character codes far above 127, so only real characters
            // reach the cast.
            return code < 128 ? KeyOf(static_cast<char>(code)) : Key::None;
    }
}

// Takes the function to ask: SDL_GetMouseState knows what SDL has learned from events,
// SDL_GetGlobalMouseState asks the system for the present state.
bool IsMouseHeld(Uint32 (*state)(int*, int*)) {
    return state(nullptr, nullptr) & SDL_BUTTON_LMASK;
}

void HandleNotice(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            // Lifts the refusal first, otherwise Engine::Quit would ignore the system's request.
            Engine::RefuseToQuit(false);
            Engine::Quit();
            break;
        case SDL_APP_WILLENTERBACKGROUND:
            Engine::Pause(true);
            break;
        case SDL_APP_DIDENTERFOREGROUND:
            Engine::Pause(false);
            break;
        case SDL_APP_LOWMEMORY:
            Platform::OnLowMemory()();
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) ReadSize();
            if (event.window.event == SDL_WINDOWEVENT_EXPOSED) os.uncovered = true;
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Engine::Focus(true);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Engine::Focus(false);
            // If SDL still believes the button is down here, its release may go unnoticed.
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) os.keepsPress = IsMouseHeld(SDL_GetMouseState);
            // Checked at every window event, but the exchange lets only a change through, so the
            // engine isn't paused twice in a row.
            if (const bool away = Window::IsMinimised(); std::exchange(os.isAway, away) != away) Engine::Pause(away);
            break;
        default:
            break;
    }
}

// False means that the event is no input. `input` may be partly filled then and must be dropped.
bool Translate(const SDL_Event& event, InputEvent& input) {
    using Kind = InputEvent::Kind;
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            // SDL can imitate a mouse for touches. Fingers have their own events below, so a touch
            // would count twice.
            if (event.button.which == SDL_TOUCH_MOUSEID) return false;
            input.point = ToScreen(event.button.x, event.button.y);
            if (event.button.button == SDL_BUTTON_RIGHT) {
                input.kind = Kind::RightClick;
                // A right click is complete when the button goes down; its release gives no event.
                return event.type == SDL_MOUSEBUTTONDOWN;
            }
            input.shift = SDL_GetModState() & KMOD_SHIFT;
            input.alt = SDL_GetModState() & KMOD_LALT;
            input.kind = event.type == SDL_MOUSEBUTTONDOWN ? Kind::Press : Kind::Release;
            return event.button.button == SDL_BUTTON_LEFT;
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) return false;
            input.kind = Kind::Move;
            input.point = ToScreen(event.motion.x, event.motion.y);
            return true;
        case SDL_MOUSEWHEEL: {
            int x = 0, y = 0;
            // The position is asked for separately, as of now.
            SDL_GetMouseState(&x, &y);
            input.kind = Kind::Wheel;
            input.point = ToScreen(x, y);
            input.wheel = {event.wheel.preciseX, event.wheel.preciseY};
            return true;
        }
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            input.kind = event.type == SDL_FINGERDOWN ? Kind::Press
                         : event.type == SDL_FINGERUP ? Kind::Release
                                                      : Kind::Move;
            // Keeps fingers apart from the mouse, which is 0: finger id 0 becomes pointer 1, id
            // 2005 becomes 6.
            input.pointer = static_cast<int>(event.tfinger.fingerId % 1000) + 1;
            input.point = ShareToScreen(event.tfinger.x, event.tfinger.y);
            return true;
        case SDL_APP_WILLENTERBACKGROUND:
        case SDL_WINDOWEVENT:
            input.kind = Kind::Cancel;
            // Of the window events only minimising cancels; going to the background always does.
            return event.type != SDL_WINDOWEVENT || event.window.event == SDL_WINDOWEVENT_MINIMIZED;
        case SDL_KEYDOWN:
            input.kind = Kind::KeyDown;
            input.key = KeyOfCode(event.key.keysym.sym);
            input.shift = event.key.keysym.mod & KMOD_SHIFT;
            input.command = event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI);
            return input.key != Key::None;
        case SDL_TEXTINPUT:
            input.kind = Kind::Text;
            input.text = event.text.text;
            return true;
        default:
            return false;
    }
}

// When a button was released while the window was minimised, SDL misses it and swallows the next press.
bool FollowsKeptPress(const InputEvent& input) {
    using Kind = InputEvent::Kind;
    // Only the mouse is concerned. The lost press shows itself by a move while the system reports
    // the button as held, or by a release. Other moves leave the flag set, and the first match
    // clears it, so one press is made up at most.
    if (!os.keepsPress || input.pointer != 0) return false;
    const bool isMoved = input.kind == Kind::Move && IsMouseHeld(SDL_GetGlobalMouseState);
    if (!isMoved && input.kind != Kind::Release) return false;
    return std::exchange(os.keepsPress, false);
}

}  // namespace

void Window::Open(const Options& options) {
    // Must come before the headless flag is stored, because Close resets the whole state.
    Close();
    os.headless = options.headless;
    // SDL picks its driver in SDL_Init, so the hint has to be set before. The reset undoes an
    // earlier headless opening.
    if (options.headless)
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    else
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // otherwise the click that activates the window is lost
    const auto check = [](bool works) {
        if (works) return;
        // Copied before Close, whose SDL calls could replace the message.
        const std::string trouble = SDL_GetError();
        Close();
        throw Error("no window: " + trouble);
    };
    check(SDL_Init(SDL_INIT_VIDEO) == 0);
    // SDL_Init also succeeds with a driver that shows nothing, so this needs a check of its own.
    if (!options.headless && !HasDisplay()) {
        Close();
        throw Error("there is no display to show the game on; with --headless it runs unseen");
    }
    // SDL reads these attributes when it creates the window and the context; set later they would
    // have no effect.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    int width = options.width, height = options.height;
    SDL_Rect room{};
    if (!options.headless && SDL_GetDisplayUsableBounds(0, &room) == 0) {
        // Keeps the proportions within the desktop. For 1080 x 1920 on a usable area of 1920 x
        // 1040 the limits are 1920, 915 and 3413, so the height is 915 and the width 1080 * 915 /
        // 1920 = 514. The third limit matters on narrow desktops.
        height = std::min({height, room.h * shareOfDesktop / 100, options.height * room.w / options.width});
        width = options.width * height / options.height;
    }
    os.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                 SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    check(os.window);
    os.context = SDL_GL_CreateContext(os.window);
    check(os.context);
    // Each swap waits for the display's next refresh.
    SDL_GL_SetSwapInterval(1);
    // SDL may start with text input switched on, but text is wanted only after ShowKeyboard(true).
    SDL_StopTextInput();
    ReadSize();
    Device::Open();
}

// Also clears up after an Open that failed halfway, so each part is checked by itself. The device
// goes while its context still exists, then the context, the window and the video system.
void Window::Close() {
    if (os.context) {
        Device::Close();
        SDL_GL_DeleteContext(os.context);
    }
    if (os.window) SDL_DestroyWindow(os.window);
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    os = {};
}

void Window::Minimise() {
    if (os.window && !os.headless) SDL_MinimizeWindow(os.window);
}

bool Window::IsOpen() {
    // The context is created after the window, so having one means that both exist.
    return os.context;
}

void Window::KeepScreenAwake(bool awake) {
    if (os.window) awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

bool Window::IsMinimised() {
    return os.window && SDL_GetWindowFlags(os.window) & SDL_WINDOW_MINIMIZED;
}

int Window::Width() {
    // Before a window is open, os.width is 0 and the screen's width counts.
    return std::max(os.width, Screen::Width());
}

std::vector<InputEvent> Window::TakeInput() {
    std::vector<InputEvent> all;
    if (!os.window) return all;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        HandleNotice(event);
        InputEvent input;
        if (!Translate(event, input)) continue;
        // The made-up press goes ahead of the event that revealed it, so that a release always
        // finds its press.
        if (FollowsKeptPress(input)) all.push_back({.kind = InputEvent::Kind::Press, .point = input.point});
        all.push_back(std::move(input));
    }
    return all;
}

void Window::Show(bool changed) {
    // After a resize or exposure the picture is shown again even if the game changed nothing.
    if (os.headless || !(changed || os.uncovered)) return;
    os.uncovered = false;
    Device::CopyToWindow(os.width);
    SDL_GL_SwapWindow(os.window);
}

void Window::ShowKeyboard(bool show) {
    if (os.window) show ? SDL_StartTextInput() : SDL_StopTextInput();
}

std::string Window::Clipboard() {
    if (!os.window) return {};
    // The text belongs to the caller and must be released with SDL_free, hence the copy.
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void Window::SetClipboard(std::string_view text) {
    // A string_view needn't end with a null character, which SDL expects, so it is copied into a
    // string.
    if (os.window) SDL_SetClipboardText(std::string(text).c_str());
}

}  // namespace Corvane
