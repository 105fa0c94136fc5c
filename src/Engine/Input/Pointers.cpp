/*
 * Runs each gesture as a small state machine whose state is the caller's PointerEvent. Move and
 * Update find the hit, then update the hovered objects, then the drag; Press chooses who gets the
 * rest of the gesture; Release and a Cancel during a press finish it through End. Handlers may
 * change the event, move objects or destroy them, so receivers are kept as Refs and read again
 * after calls. Besides the event, only the list of pressed ids is shared.
 */
#include "Engine/Input/Pointers.h"

#include <algorithm>

#include "Engine/Screen.h"
#include "base/DebugLogger.h"
#include "base/Rounding.h"

namespace Corvane {
namespace {

using Handler = PointerHandlers::Handler PointerHandlers::*;

// Press adds an id and End removes it, also for pointers that don't come from Input.
std::vector<int> pressedPointers;

// Sends the event to the nearest object, from here upwards, that has the handler.
SceneObject* SendUpwards(SceneObject* from, Handler handler, PointerEvent& event) {
    SceneObject* object = Pointers::FindHandler(from, handler);
    if (!object) return nullptr;
    // The handler may destroy the object; the reference then gives null instead of a dangling
    // pointer.
    const Ref<SceneObject> reference = object;
    Pointers::Send(*object, handler, event);
    return reference.Get();
}

void SendTo(const Ref<SceneObject>& object, Handler handler, PointerEvent& event) {
    if (object) Pointers::Send(*object, handler, event);
}

// Tells only the difference between the old and new chain of parents. From a label to an icon in
// the same button, the label gets the exit and the icon the enter, while the button and all above
// it hear nothing. With nothing hit, all entered objects are left.
void Hover(PointerEvent& event) {
    SceneObject* under = event.hit.object.Get();
    if (under ? !event.entered.empty() && event.entered.front() == under : event.entered.empty()) return;
    // Handlers may move objects, so the lists are complete before the first call.
    std::vector<Ref<SceneObject>> left, entered;
    for (const Ref<SceneObject>& object : event.entered)
        if (object && !(under && under->IsAtOrBelow(*object))) left.push_back(object);
    for (SceneObject* object = under; object; object = object->Parent())
        if (std::ranges::find(event.entered, Ref<SceneObject>(object)) == event.entered.end())
            entered.push_back(object);
    event.entered.clear();
    for (SceneObject* object = under; object; object = object->Parent()) event.entered.push_back(object);
    for (const Ref<SceneObject>& object : left) SendTo(object, &PointerHandlers::OnPointerExit, event);
    // Set between exits and enters: exit handlers still see the former object, and an enter
    // handler can put another one here.
    event.hover = under;
    for (const Ref<SceneObject>& object : entered) SendTo(object, &PointerHandlers::OnPointerEnter, event);
}

// Unlike FindHandler it accepts either of two handlers, so an object that only wants the start of
// a drag is found too.
SceneObject* FindDragged(SceneObject* from) {
    for (SceneObject* object = from; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (const PointerHandlers& handlers = component->Class().pointer;
                component->IsActive() && (handlers.OnDrag || handlers.OnBeginDrag))
                return object;
    return nullptr;
}

// The click goes to the object found under the release, and only if it also took or holds the
// press. Pressing one button and releasing on another clicks neither.
void Click(PointerEvent& event) {
    SceneObject* clicked = Pointers::FindHandler(event.hit.object.Get(), &PointerHandlers::OnPointerClick);
    if (clicked && (event.press == clicked || event.taker == clicked))
        Pointers::Send(*clicked, &PointerHandlers::OnPointerClick, event);
}

void Drag(PointerEvent& event) {
    if (!event.pressed || !event.drag || event.delta == Vec2()) return;
    if (!event.dragging) {
        // Straight distance from the press, not the length of the path. With a threshold of 16, a
        // move of 10 pixels does nothing; 8 more in the same direction make 18 and send
        // OnBeginDrag and OnDrag at once.
        const float way = (event.position - event.pressPosition).Length();
        if (event.useThreshold && way < Pointers::DragThreshold()) return;
        event.dragging = true;
        SendTo(event.drag, &PointerHandlers::OnBeginDrag, event);
    }
    // When the drag belongs to another object, such as a list around a button, the pressed one is
    // released early and can't be clicked any more. An object that has both keeps its press until
    // the end.
    if (event.press && !(event.press == event.drag)) {
        SendTo(event.press, &PointerHandlers::OnPointerUp, event);
        event.press = nullptr;
        event.canClick = false;
    }
    SendTo(event.drag, &PointerHandlers::OnDrag, event);
}

// Ends the press. `hit` is what lies under the finger.
void End(PointerEvent& event, PointerHit hit) {
    std::erase(pressedPointers, event.pointer);
    event.pressed = false;
    event.hit = std::move(hit);
    Hover(event);
    // Null if the drag has already released it, so it isn't told twice.
    SendTo(event.press, &PointerHandlers::OnPointerUp, event);
    if (event.dragging)
        SendUpwards(event.hit.object.Get(), &PointerHandlers::OnDrop, event);
    else if (event.canClick)
        Click(event);
    event.canClick = false;
    event.press = event.taker = nullptr;
    // `drag` and `dragging` are cleared only after this call, because it needs the receiver and
    // its handler may read both.
    if (event.dragging) SendTo(event.drag, &PointerHandlers::OnEndDrag, event);
    event.dragging = false;
    event.drag = nullptr;
}

}  // namespace

bool Pointers::Send(SceneObject& object, Handler handler, PointerEvent& event) {
    bool answered = false;
    const Ref<SceneObject> alive = &object;
    const auto& components = object.Components();
    // Goes by index and reads the size anew, since a handler may add components; stops once the
    // object is gone. A handler that throws is logged, and the next component still gets its call.
    for (std::size_t i = 0; alive && i < components.size(); i++) {
        Component& component = *components[i];
        if (!(component.Class().pointer.*handler) || !component.IsActive()) continue;
        answered = true;
        try {
            (component.Class().pointer.*handler)(component, event);
        } catch (const std::exception& exception) {
            DebugLogger::LogException(exception);
        }
    }
    return answered;
}

// An inactive component doesn't stop the search, which then goes on to the parents.
SceneObject* Pointers::FindHandler(SceneObject* from, Handler handler) {
    for (SceneObject* object = from; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (component->IsActive() && component->Class().pointer.*handler) return object;
    return nullptr;
}

void Pointers::Move(PointerEvent& event, Vec2 position) {
    event.delta = position - event.position;
    event.position = position;
    Update(event);
}

// Leaves `delta` as it is: a caller whose pointer rests must set it to zero, or the last drag step
// is sent again.
void Pointers::Update(PointerEvent& event) {
    event.hit = FindHit(event.position);
    Hover(event);
    Drag(event);
}

void Pointers::Press(PointerEvent& event) {
    pressedPointers.push_back(event.pointer);
    event.hit = event.pressHit = FindHit(event.position);
    event.pressPosition = event.position;
    event.delta = {};
    event.dragging = false;
    event.pressed = event.canClick = event.useThreshold = true;
    Hover(event);
    SceneObject* under = event.hit.object.Get();
    // Cleared before OnPointerDown, so that a value found afterwards must come from a handler.
    event.press = nullptr;
    event.drag = FindDragged(under);
    event.taker = SendUpwards(under, &PointerHandlers::OnPointerDown, event);
    // Nobody took the press, so the object that would be clicked takes it. The hit is read again
    // because handlers have run since `under` was fetched.
    if (!event.taker) event.taker = FindHandler(event.hit.object.Get(), &PointerHandlers::OnPointerClick);
    if (!event.press) event.press = event.taker;  // not null when a handler has handed the press on
    // Sent last, so a handler can still change `useThreshold` or `drag` before the first movement.
    SendTo(event.drag, &PointerHandlers::OnPossibleDrag, event);
}

// A second release has no effect, as End has cleared `pressed`.
void Pointers::Release(PointerEvent& event) {
    if (event.pressed) End(event, FindHit(event.position));
}

void Pointers::Cancel(PointerEvent& event) {
    event.canClick = false;
    // The empty hit makes End leave all objects and find no target for a drop.
    event.pressed ? End(event, {}) : Leave(event);
}

void Pointers::Leave(PointerEvent& event) {
    event.hit = {};
    Hover(event);
}

bool Pointers::IsPressed(int pointer) {
    return std::ranges::find(pressedPointers, pointer) != pressedPointers.end();
}

// 1.5 mm; where the screen's density isn't known, about as much on a phone.
float Pointers::DragThreshold() {
    const float dpi = Screen::Dpi();
    // 160 dpi gives 16 pixels. Without a density, a screen of 1080 x 1920 gives 21.6, rounded to
    // 22.
    const float way = dpi > 0 ? dpi * 0.1f : static_cast<float>(std::min(Screen::Width(), Screen::Height())) * 0.02f;
    return static_cast<float>(RoundToInt(way));
}

void Pointers::Reset() {
    pressedPointers.clear();
}

}  // namespace Corvane
