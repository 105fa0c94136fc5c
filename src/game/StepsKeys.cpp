// Steps at the keyboard.

#include <map>

#include "Engine/Input/Input.h"
#include "base/Error.h"
#include "game/Hands.h"
#include "game/Steps.h"

namespace Korrund {
namespace {

// type "TEXT": into the field that has the focus.
Routine Type(Step step) {
    // The field may get its focus some frames after the step before, so this waits instead of
    // failing at once.
    std::function<bool()> focused = [] { return Input::Focus() != nullptr; };
    co_await WaitUntil(std::move(focused), "no field has the focus");
    co_await TypeText(step.words[0]);
}
STEP("type", 1, 1, Type)

// key NAME: enter, escape, 1, ctrl+a, shift+left, …
Routine OneKey(Step step) {
    static const std::map<std::string_view, Key> named = {
        {"escape", Key::Back},   {"enter", Key::Enter}, {"backspace", Key::Backspace},
        {"delete", Key::Delete}, {"left", Key::Left},   {"right", Key::Right},
        {"up", Key::Up},         {"down", Key::Down},   {"home", Key::Home},
        {"end", Key::End},       {"tab", Key::Tab},     {"space", KeyOf(' ')}};
    InputEvent event{.kind = InputEvent::Kind::KeyDown};
    std::string_view name = step.words[0];
    // The prefixes come off in this order: "ctrl+shift+left" sets both flags and leaves "left",
    // but "shift+ctrl+left" leaves "ctrl+left", which names no key and throws.
    if ((event.command = name.starts_with("ctrl+"))) name.remove_prefix(5);
    if ((event.shift = name.starts_with("shift+"))) name.remove_prefix(6);
    event.key = named.contains(name) ? named.at(name) : name.size() == 1 ? KeyOf(name[0]) : Key::None;
    if (event.key == Key::None) throw Error("unknown key");
    Input::Feed(event);
    // A key alone enters no character, so a printable one sends its text too. With ctrl it is a
    // command and sends none.
    if (!event.command && event.key >= KeyOf(' '))
        Input::Feed({.kind = InputEvent::Kind::Text, .text = name == "space" ? " " : std::string(name)});
    co_await NextFrame();
}
STEP("key", 1, 1, OneKey)

Routine Back(Step) {
    co_await PressKey(Key::Back);
}
STEP("back", 0, 0, Back)

}  // namespace

Routine PressKey(Key key) {
    Input::Feed({.kind = InputEvent::Kind::KeyDown, .key = key});
    co_await NextFrame();
}

Routine TypeText(std::string text) {
    // Each round sends one UTF-8 character, the bytes from `from` up to `end`. Bytes of the form
    // 10xxxxxx continue a character: "é" is C3 A9, so `end` moves from 0 to 2 and both go out
    // together.
    for (std::size_t from = 0, end = 0; from < text.size(); from = end) {
        do end++;
        while (end < text.size() && (text[end] & 0xc0) == 0x80);
        // A character without a key, as KeyOf judges by its first byte, is sent as text only.
        if (const Key key = KeyOf(text[from]); key != Key::None)
            Input::Feed(
                {.kind = InputEvent::Kind::KeyDown, .key = key, .shift = text[from] >= 'A' && text[from] <= 'Z'});
        Input::Feed({.kind = InputEvent::Kind::Text, .text = text.substr(from, end - from)});
    }
    co_await NextFrame();
}

}  // namespace Korrund
