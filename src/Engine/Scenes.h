#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/SceneObject.h"

namespace Corvane {

// A set of objects that is loaded and unloaded together.
class Scene : public Living {
public:
    explicit Scene(std::string name) : name_(std::move(name)) {}
    ~Scene();

    const std::string& Name() const { return name_; }
    SceneObject& AddObject(std::string name);
    const std::vector<std::unique_ptr<SceneObject>>& Roots() const { return roots_; }
    // Its world is visible only to its own cameras, and they see nothing else: for previews. Set it before anything in
    // it is drawn.
    bool isApart = false;

    // The first component of that kind, active or not.
    template <class T>
    T* FindComponent() const {
        for (const auto& root : roots_)
            if (T* found = root->template GetInChildren<T>()) return found;
        return nullptr;
    }

    bool IsUnloading() const { return unloading_; }  // true from Unload() on; it is destroyed at the end of the frame
    // called once, after its last object is destroyed
    void WhenGone(std::function<void()> call) { whenGone_.push_back(std::move(call)); }

private:
    friend class SceneObject;
    friend class Scenes;
    friend struct Destruction;

    std::string name_;
    std::vector<std::unique_ptr<SceneObject>> roots_;
    std::vector<std::function<void()>> whenGone_;
    bool unloading_ = false, kept_ = false;
};

enum class LoadMode { Replace, Add };

class Scenes {
public:
    // Fills a scene by its name; throws an Error when there is no such scene. The program sets it at start.
    using Builder = std::function<void(Scene&)>;
    static void SetBuilder(Builder builder);

    // Builds the scene at once. With LoadMode::Replace all others are switched off and go at the end of the frame.
    static Scene& Load(std::string_view name, LoadMode mode);
    static void Unload(Scene& scene);  // at the end of the frame
    static Scene* Find(std::string_view name);
    static const std::vector<std::unique_ptr<Scene>>& Open();

    // The scene for objects that belong to no other: the one that the last replacing load has opened.
    static Scene& Current();
    // The scene for objects that live during the whole run: no load replaces it.
    static Scene& Persistent();
    static void KeepAcrossLoads(SceneObject& object);
    // Protects the scene from replacing loads: it stays until it is unloaded.
    static void KeepAcrossLoads(Scene& scene) { scene.kept_ = true; }
    // The first active-or-not component of that kind in any open scene.
    template <class T>
    static T* FindComponent() {
        for (const auto& scene : Open())
            if (T* found = scene->template FindComponent<T>()) return found;
        return nullptr;
    }

    static void Reset();  // destroys all scenes at once: at the end of the program and of each test
};

}  // namespace Corvane
