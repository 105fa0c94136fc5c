#pragma once

#include <cstdint>
#include <span>

namespace Corvane {

class Component;
class Renderer;

// The renderers that are switched on and hang under no canvas. Hundreds come and go in a battle, so draw lists follow
// this list instead of searching the tree of objects each time.
class WorldRenderers {
public:
    struct Slot {
        Renderer* renderer = nullptr;  // null: free
        std::uint64_t serial = 0;      // higher than that of all who came before
    };
    static std::span<const Slot> All();
    static std::uint64_t Version();  // the highest serial so far; also changes when one goes

    // Lists the component if it is a renderer, or takes it off the list. A renderer that is listed already stays.
    static void Set(Component& component, bool listed);
    // For one that other cameras see from now on: as if it had just come.
    static void Renew(Renderer& renderer);
};

}  // namespace Corvane
