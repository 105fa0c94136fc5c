#pragma once

#include <memory>

namespace Corvane {

class Component;
class Scene;
class SceneObject;

// What was marked during the frame and is destroyed at its end.
struct Destruction {
    static void Mark(SceneObject& object);
    static void Mark(Component& component);
    static void Mark(std::unique_ptr<Scene> scene);
    static void Run();
};

}  // namespace Corvane
