#pragma once

#include <vector>

#include "Engine/Component.h"

namespace Corvane {

// The components that have an update, in order of activation. Components added during a pass are called from the next
// one on, removed ones are skipped.
class HookList {
public:
    HookList(Hooks::Plain Hooks::*hook, int Component::*index) : hook_(hook), index_(index) {}

    void Add(Component& component);
    void Remove(Component& component);
    void Run();
    void Clear() { entries_.clear(); }

private:
    struct Entry {
        Component* component;  // null: removed
        Hooks::Plain hook;
    };
    void Close();

    Hooks::Plain Hooks::*hook_;
    int Component::*index_;
    std::vector<Entry> entries_;
    std::size_t holes_ = 0;
};

// Calls a hook; an exception goes to the exception sink and the frame goes on.
void CallHook(Hooks::Plain hook, Component& component);

}  // namespace Corvane
