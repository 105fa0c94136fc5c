/*
 * Follows the draggables that pointers carry over an area and accepts those dropped on it.
 * Entering files the draggable under its pointer id; an exit or a drop takes that entry out again.
 * Whichever of the two comes first therefore handles the draggable, and the other finds nothing.
 */
#include "Corvane.Runtime/ui/pointer/DropReceiver.h"

#include "Corvane.Runtime/ui/pointer/Draggable.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

constexpr std::string_view dropEvent = "DropReceiver.onDrop";

}  // namespace

std::vector<std::string> DropReceiver::GetEventNames() const {
    return {std::string(dropEvent)};
}

void DropReceiver::OnPointerEnter(PointerEvent& event) {
    if (event.drag) TryRegisterDraggable(event);
}

void DropReceiver::OnPointerExit(PointerEvent& event) {
    TryDeregisterDraggable(event);
}

void DropReceiver::OnDrop(PointerEvent& event) {
    // A drop without a registered entry for this pointer does nothing.
    if (const Ref<Draggable> dropped = Take(event.pointer)) OnDraggableDropped(*dropped);
}

void DropReceiver::TryRegisterDraggable(PointerEvent& event) {
    Draggable* draggable = event.drag ? event.drag->Get<Draggable>() : nullptr;
    // Dragged objects without a Draggable are ignored, so they neither change the state nor get
    // accepted.
    if (!draggable) return;
    draggables_[event.pointer] = draggable;
    OnDraggableEnter(*draggable);
}

void DropReceiver::TryDeregisterDraggable(PointerEvent& event) {
    // Looks up the pointer id, not event.drag, so it works even if that member has changed since
    // the entry.
    if (const Ref<Draggable> gone = Take(event.pointer)) OnDraggableExit(*gone);
}

Ref<Draggable> DropReceiver::Take(int pointer) {
    const auto found = draggables_.find(pointer);
    if (found == draggables_.end()) return nullptr;
    // Copied first, because erasing the entry destroys the reference in it.
    const Ref<Draggable> taken = found->second;
    draggables_.erase(found);
    return taken;
}

void DropReceiver::OnDraggableEnter(Draggable& draggable) {
    overObjects_.push_back(&draggable);
    stateMachine_.SetCurrentState(DropReceiverState::Over);
}

void DropReceiver::OnDraggableExit(Draggable& draggable) {
    std::erase(overObjects_, Ref<Draggable>(&draggable));
    stateMachine_.SetCurrentState(DropReceiverState::Normal);
}

void DropReceiver::OnDraggableDropped(Draggable& draggable) {
    // Removed before Accept(), so listeners to onDropValidated no longer find it in OverObjects().
    std::erase(overObjects_, Ref<Draggable>(&draggable));
    draggable.Accept();
    onDropEvent();
    VisualEvent(Object(), dropEvent).Execute();
}

ELEMENT(DropReceiver).Value("onDropEvent", SceneEvent::Setter(&DropReceiver::onDropEvent));

}  // namespace Corvane
