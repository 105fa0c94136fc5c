/*
 * Holds the components that take part in the frame loop, in one list for each kind of hook, plus a
 * queue of those whose Started hook is still due. Adding a component serves all of them, and
 * RunFirstFrameHooks() works the queue off.
 */
#include "Engine/UpdateLists.h"

#include <vector>

namespace Corvane {

struct UpdateListsState {
    HookList updates{&Hooks::Update, &Component::updateIndex_};
    HookList animations{&Hooks::Animate, &Component::animateIndex_};
    HookList lateUpdates{&Hooks::LateUpdate, &Component::lateUpdateIndex_};
    std::vector<Ref<Component>> toStart;
};

namespace {

UpdateListsState& State() {
    static UpdateListsState state;
    return state;
}

}  // namespace

void UpdateLists::Add(Component& component) {
    if (!component.started_ && component.Class().hooks.Started) State().toStart.push_back(&component);
    State().updates.Add(component);
    State().animations.Add(component);
    State().lateUpdates.Add(component);
}

// Leaves the queue alone; its entries are checked when their turn comes.
void UpdateLists::Remove(Component& component) {
    State().updates.Remove(component);
    State().animations.Remove(component);
    State().lateUpdates.Remove(component);
}

HookList& UpdateLists::Updates() {
    return State().updates;
}

HookList& UpdateLists::Animations() {
    return State().animations;
}

HookList& UpdateLists::LateUpdates() {
    return State().lateUpdates;
}

void UpdateLists::RunFirstFrameHooks() {
    // by index: a hook may add components, which start in the same pass
    for (std::size_t i = 0; i < State().toStart.size(); i++) {
        // A copy, because a hook that adds components can make the vector move its elements.
        const Ref<Component> component = State().toStart[i];
        // Entries that are gone or inactive are dropped with the queue; as they haven't started,
        // the next Add() queues them again. Duplicates fail the last test.
        if (!component || !component->IsActive() || component->started_) continue;
        // Set before the call, so that adding the component again from its own hook doesn't queue
        // it twice.
        component->started_ = true;
        CallHook(component->Class().hooks.Started, *component);
    }
    State().toStart.clear();
}

void UpdateLists::Reset() {
    State().updates.Clear();
    State().animations.Clear();
    State().lateUpdates.Clear();
    State().toStart.clear();
}

}  // namespace Corvane
