/*
 * Turns the events of one frame into calls of pointer handlers and of the focused KeyTarget. Step
 * takes the window's events and then the fed ones; Handle sends each to HandleKey or to
 * HandlePointer, which drives a PointerEvent through Pointers. All state sits in `device`, and the
 * queries answer from what the events so far have left there. Step must run once per frame,
 * because it also clears the "in this frame" flags.
 */
#include "Engine/Input/Input.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "Engine/Input/Pointers.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

using Kind = InputEvent::Kind;

// Each one is allocated on its own, so references to its event stay valid while the list grows.
struct LivePointer {
    PointerEvent event;
    bool told = false;  // its handlers were called in this frame
};

struct {
    std::vector<InputEvent> fed;
    std::vector<std::unique_ptr<LivePointer>> pointers;  // in order of appearance
    Ref<KeyTarget> focus;
    Vec2 position;
    InputEvent lastPress;
    std::vector<Key> keysNow;
    bool pressedNow = false, rightClickedNow = false;
    bool off = false, stepping = false, multiTouch = true;
    std::vector<int> ignored;  // ids of fingers
} device;

// A new pointer starts at the point of its first event, so that event causes no jump from (0, 0).
LivePointer& Find(const InputEvent& input) {
    for (const auto& pointer : device.pointers)
        if (pointer->event.pointer == input.pointer) return *pointer;
    LivePointer& fresh = *device.pointers.emplace_back(std::make_unique<LivePointer>());
    fresh.event.pointer = input.pointer;
    fresh.event.position = input.point;
    return fresh;
}

// A focus that isn't a Component has no object to compare, so the result is false and a press
// anywhere can remove it.
bool IsFocusAt(const PointerHit& hit) {
    const auto* field = dynamic_cast<const Component*>(device.focus.Get());
    return field && hit.object && hit.object->IsAtOrBelow(field->Object());
}

// The focus is compared with a copy from before the handlers ran: if a handler has moved it from
// one field to another, the new one stays, although the press lies outside the old one.
void Press(PointerEvent& event) {
    if (event.pressed) Pointers::Release(event);  // the release event got lost
    const Ref<KeyTarget> focus = device.focus;
    device.pressedNow = true;
    Pointers::Press(event);
    if (focus && device.focus == focus && !IsFocusAt(event.hit)) Input::SetFocus(nullptr);
}

// Also swallows the release of an ignored finger, which frees its id. With multi-touch off, finger
// 2 pressed while finger 1 is down stays ignored even after finger 1 is lifted, until its own
// release or next press.
bool IsIgnored(const InputEvent& input) {
    if (input.kind == Kind::Release) return std::erase(device.ignored, input.pointer) > 0;
    if (input.kind == Kind::Press) {
        std::erase(device.ignored, input.pointer);
        const auto isOther = [&](const auto& one) { return one->event.pressed && one->event.pointer != input.pointer; };
        if (!device.multiTouch && std::ranges::any_of(device.pointers, isOther))
            device.ignored.push_back(input.pointer);
    }
    return std::ranges::count(device.ignored, input.pointer) > 0;
}

void HandlePointer(const InputEvent& input) {
    if (IsIgnored(input)) return;
    LivePointer& pointer = Find(input);
    PointerEvent& event = pointer.event;
    device.position = input.point;
    pointer.told = true;
    if (input.kind == Kind::Press) device.lastPress = input;
    // A release, wheel or click elsewhere first moves the pointer there, so a drag gets its last
    // step before it ends. A press sets the position directly and so never drags across the gap.
    if (input.kind != Kind::Press && !(input.point == event.position)) Pointers::Move(event, input.point);
    if (input.kind == Kind::Press) {
        event.position = input.point;
        Press(event);
    } else if (input.kind == Kind::RightClick) {
        device.rightClickedNow = true;
    } else if (input.kind == Kind::Wheel) {
        event.wheel = input.wheel;
        event.hit = Pointers::FindHit(event.position);
        if (SceneObject* target = Pointers::FindHandler(event.hit.object.Get(), &PointerHandlers::OnScroll))
            Pointers::Send(*target, &PointerHandlers::OnScroll, event);
    } else if (input.kind == Kind::Release) {
        Pointers::Release(event);
        if (input.pointer == 0) return;  // the mouse stays where it is
        Pointers::Leave(event);
        // Comes last, since `event` lives inside the erased pointer.
        std::erase_if(device.pointers, [&](const auto& one) { return one.get() == &pointer; });
    }
}

// Without a focus only key presses are kept and text is dropped. With one, Back just removes the
// focus and isn't recorded, so BackPressed doesn't report that press.
void HandleKey(const InputEvent& input) {
    if (!device.focus) {
        if (input.kind == Kind::KeyDown) device.keysNow.push_back(input.key);
    } else if (input.key == Key::Back) {
        Input::SetFocus(nullptr);
    } else {
        device.focus->OnInput(input);
    }
}

// The list is emptied before the first call, so handlers already see no pointers; the old ones
// live until the loop ends.
void LetGo() {
    for (const auto& pointer : std::exchange(device.pointers, {})) Pointers::Cancel(pointer->event);
}

void Handle(const InputEvent& input) {
    const bool isBack = input.kind == Kind::KeyDown && input.key == Key::Back;
    if (device.off && !isBack) return;
    if (input.kind == Kind::Cancel) return LetGo();
    // An exception costs only this event; the rest of the frame's input is still handled.
    try {
        input.kind == Kind::KeyDown || input.kind == Kind::Text ? HandleKey(input) : HandlePointer(input);
    } catch (const std::exception& exception) {
        DebugLogger::LogException(exception);
    }
}

// Of several moves in a row only the last counts.
bool IsOvertaken(const std::vector<InputEvent>& inputs, std::size_t i) {
    // Moves to x = 10, 20 and 30 become one move to 30, whose delta covers the whole way. A
    // different event between them, even another pointer's move, keeps both sides.
    return i + 1 < inputs.size() && inputs[i].kind == Kind::Move && inputs[i + 1].kind == Kind::Move &&
           inputs[i].pointer == inputs[i + 1].pointer;
}

}  // namespace

void Input::Feed(InputEvent event) {
    device.fed.push_back(std::move(event));
}

void Input::Step() {
    device.pressedNow = device.rightClickedNow = false;
    device.keysNow.clear();
    device.stepping = true;
    for (const auto& pointer : device.pointers) pointer->told = false;
    // Both lists are taken before the first event is handled, so what a handler feeds waits for
    // the next step.
    for (const std::vector<InputEvent>& inputs : {Window::TakeInput(), std::exchange(device.fed, {})})
        for (std::size_t i = 0; i < inputs.size(); i++)
            if (!IsOvertaken(inputs, i)) Handle(inputs[i]);
    // Moves also a resting finger, because objects may move below it.
    for (std::size_t i = 0; i < device.pointers.size() && !device.off; i++)
        if (LivePointer& pointer = *device.pointers[i]; pointer.event.pressed && !pointer.told) {
            // With a zero delta Pointers::Update refreshes what is hovered but sends no drag.
            pointer.event.delta = {};
            Pointers::Update(pointer.event);
        }
    device.stepping = false;
    // Catches up on the LetGo that SetOn left out during the step.
    if (device.off) LetGo();
}

bool Input::IsPressed() {
    return std::ranges::any_of(device.pointers, [](const auto& pointer) { return pointer->event.pressed; });
}
bool Input::WasPressed() {
    return device.pressedNow;
}
const InputEvent& Input::LastPress() {
    return device.lastPress;
}
Vec2 Input::Position() {
    for (const auto& pointer : device.pointers)
        if (pointer->event.pressed) return pointer->event.position;
    return device.position;
}
bool Input::BackPressed() {
    return KeyPressed(Key::Back);
}
bool Input::KeyPressed(Key key) {
    return std::ranges::count(device.keysNow, key) > 0;
}
bool Input::RightClicked() {
    return device.rightClickedNow;
}

// The new focus is in place before OnFocusLost is called, so the old target can read it or set
// another one. Setting the same target again calls nothing.
void Input::SetFocus(Ref<KeyTarget> target) {
    if (target == device.focus) return;
    const Ref<KeyTarget> before = std::exchange(device.focus, std::move(target));
    Window::ShowKeyboard(static_cast<bool>(device.focus));
    if (before) before->OnFocusLost();
}

KeyTarget* Input::Focus() {
    return device.focus.Get();
}

void Input::SetOn(bool on) {
    device.off = !on;
    if (on) return;
    // The press may still be released before it is let go, and must not click then.
    for (const auto& pointer : device.pointers) pointer->event.canClick = false;
    if (!device.stepping) LetGo();  // during a step this is called from a handler, whose event is still needed
    SetFocus(nullptr);
}

void Input::SetMultiTouch(bool on) {
    device.multiTouch = on;
}

// Drops everything without telling handlers: no release, no OnFocusLost. Input is on again and
// multi-touch too.
void Input::Reset() {
    device = {};
    Pointers::Reset();
}

}  // namespace Corvane
