/*
 * Collects what is to be destroyed and does it in one sweep at the end of the frame. The Mark
 * overloads only append to three lists. Run empties these in rounds, components first, then
 * objects, then scenes, until a round leaves nothing new behind.
 */
#include "Engine/Destruction.h"

#include <vector>

#include "Engine/Scenes.h"

namespace Corvane {
namespace {

struct {
    std::vector<Ref<SceneObject>> objects;
    std::vector<Ref<Component>> components;
    std::vector<std::unique_ptr<Scene>> scenes;
} marked;

}  // namespace

void Destruction::Mark(SceneObject& object) {
    marked.objects.push_back(&object);
}

void Destruction::Mark(Component& component) {
    marked.components.push_back(&component);
}

void Destruction::Mark(std::unique_ptr<Scene> scene) {
    marked.scenes.push_back(std::move(scene));
}

void Destruction::Run() {
    // A destroy hook may mark more objects: they are destroyed in the same frame.
    while (!marked.components.empty() || !marked.objects.empty() || !marked.scenes.empty()) {
        // The list is taken away before the loop, so a hook that marks something appends to a
        // fresh vector and not to the one being walked.
        for (const Ref<Component>& reference : std::exchange(marked.components, {})) {
            Component* const component = reference.Get();
            // A component that was marked twice, or that went with its object, has a null
            // reference by now.
            if (!component) continue;
            SceneObject& object = component->Object();
            object.Refresh(*component);
            object.End(*component);
            std::erase_if(object.components_, [&](const auto& one) { return one.get() == component; });
        }
        for (const Ref<SceneObject>& reference : std::exchange(marked.objects, {})) {
            SceneObject* object = reference.Get();
            if (!object) continue;
            // Switched off before End(), so that Disabled() comes ahead of Destroyed().
            object->SetActive(false);
            object->End();  // references to the object become null here
            object->TakeFromOwner();
        }
        std::exchange(marked.scenes, {}).clear();
    }
}

}  // namespace Corvane
