/*
 * Calls one hook on a list of components and copes with changes to the list during the pass. Each
 * component stores its own index, so Remove finds the entry at once and leaves a hole, which Run
 * closes after the pass.
 */
#include "Engine/HookList.h"

#include "base/DebugLogger.h"

namespace Corvane {

void CallHook(Hooks::Plain hook, Component& component) {
    if (hook) Guarded([&] { hook(component); });
}

void HookList::Add(Component& component) {
    const Hooks::Plain hook = component.Class().hooks.*hook_;
    if (!hook || component.*index_ >= 0) return;
    component.*index_ = static_cast<int>(entries_.size());
    entries_.push_back({&component, hook});
}

void HookList::Remove(Component& component) {
    if (component.*index_ < 0) return;
    entries_[static_cast<std::size_t>(component.*index_)].component = nullptr;
    component.*index_ = -1;
    holes_++;
}

void HookList::Run() {
    // Fixed at the start, so components added by a hook wait for the next pass.
    const std::size_t count = entries_.size();
    for (std::size_t next = 0; next < count;) {
        try {
            for (; next < count; next++)
                if (Component* component = entries_[next].component) entries_[next].hook(*component);
        } catch (const std::exception& exception) {
            // Steps over the entry that threw; otherwise it would be called again without end.
            next++;
            DebugLogger::LogException(exception);
        }
    }
    if (holes_) Close();
}

void HookList::Close() {
    std::size_t kept = 0;
    for (const Entry& entry : entries_) {
        if (!entry.component) continue;
        entry.component->*index_ = static_cast<int>(kept);
        // `kept` never overtakes the entry being read, so moving in place is possible and keeps
        // the order.
        entries_[kept++] = entry;
    }
    entries_.resize(kept);
    holes_ = 0;
}

}  // namespace Corvane
