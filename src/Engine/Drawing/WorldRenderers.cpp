/*
 * Keeps drawables that need no canvas in numbered slots and raises a version at each change, so
 * that readers can tell what is new. A renderer remembers its slot, with -1 for none. Set fills or
 * frees a slot, and Renew only changes its serial.
 */
#include "Engine/Drawing/WorldRenderers.h"

#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Corvane {
namespace {

// Never destroyed: scenes that are still open at the program's end are destroyed after static objects.
struct List {
    // Slots are emptied but never erased, because renderers hold indices into this list.
    std::vector<WorldRenderers::Slot> slots;
    std::vector<int> free;
    std::uint64_t version = 0;
};
List& listed = *new List;

}  // namespace

std::span<const WorldRenderers::Slot> WorldRenderers::All() {
    return listed.slots;
}

std::uint64_t WorldRenderers::Version() {
    return listed.version;
}

void WorldRenderers::Set(Component& component, bool wanted) {
    Drawable* const drawable = component.Class().drawable ? component.Class().drawable(component) : nullptr;
    if (!drawable || drawable->needsCanvas_) return;
    auto& renderer = static_cast<Renderer&>(*drawable);
    // Returns before the version rises, so a repeated call doesn't look like a change.
    if (wanted == (renderer.slot_ >= 0)) return;
    listed.version++;
    if (!wanted) {
        listed.slots[static_cast<std::size_t>(renderer.slot_)] = {};
        listed.free.push_back(std::exchange(renderer.slot_, -1));
        return;
    }
    if (listed.free.empty()) {
        listed.free.push_back(static_cast<int>(listed.slots.size()));
        listed.slots.emplace_back();
        // There are never more free slots than slots, so removing a renderer later needs no
        // memory.
        listed.free.reserve(listed.slots.capacity());
    }
    renderer.slot_ = listed.free.back();
    listed.free.pop_back();
    listed.slots[static_cast<std::size_t>(renderer.slot_)] = {&renderer, listed.version};
}

void WorldRenderers::Renew(Renderer& renderer) {
    if (renderer.slot_ >= 0) listed.slots[static_cast<std::size_t>(renderer.slot_)].serial = ++listed.version;
}

}  // namespace Corvane
