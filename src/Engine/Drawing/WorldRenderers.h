#pragma once

#include <cstdint>
#include <span>

namespace Corvane {

class Component;
class Renderer;

// The active renderers that hang under no canvas. Hundreds appear and go in a battle, so draw lists follow this list
// instead of searching the tree of objects each time.
class WorldRenderers {
public:
    struct Slot {
        Renderer* renderer = nullptr;  // null: free
        std::uint64_t serial = 0;      // higher than all earlier serials
    };
    static std::span<const Slot> All();
    static std::uint64_t Version();  // the highest serial so far; also changes when one goes

    // Adds the component if it is a renderer, or removes it. Adding twice changes nothing.
    static void Set(Component& component, bool listed);
    // Gives a renderer a new serial, because other cameras see it from now on.
    static void Renew(Renderer& renderer);
};

}  // namespace Corvane
