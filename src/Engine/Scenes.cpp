/*
 * Owns the open scenes and decides when they come and go. Load() lists a new scene and has the
 * builder fill it; Unload() takes it off the list, switches its objects off and hands it to
 * Destruction, which later runs the destructor and with it the last hooks. The persistent scene is
 * made on first use and is passed over by replacing loads.
 */
#include "Engine/Scenes.h"

#include <algorithm>

#include "Engine/Destruction.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {
namespace {

struct {
    Scenes::Builder builder;
    std::vector<std::unique_ptr<Scene>> open;  // in order of opening
    Scene* persistent = nullptr;
} scenes;

}  // namespace

Scene::~Scene() {
    // All roots are switched off before the first one ends, so Disabled hooks can still reach
    // objects of the other roots.
    for (std::size_t i = 0; i < roots_.size(); i++) roots_[i]->SetActive(false);
    for (std::size_t i = 0; i < roots_.size(); i++) roots_[i]->End();
    roots_.clear();
    for (const auto& call : whenGone_) Guarded(call);
}

SceneObject& Scene::AddObject(std::string name) {
    SceneObject& object = *roots_.emplace_back(std::make_unique<SceneObject>(std::move(name)));
    object.scene_ = this;
    object.active_ = true;
    return object;
}

void Scenes::SetBuilder(Builder builder) {
    scenes.builder = std::move(builder);
}

Scene& Scenes::Load(std::string_view name, LoadMode mode) {
    auto loaded = std::make_unique<Scene>(std::string(name));
    Scene& scene = *loaded;
    // Checked before anything is unloaded: without a builder the open scenes stay as they are.
    if (!scenes.builder) throw Error("no scene " + std::string(name));
    // Runs backwards because Unload() erases entries from this list.
    if (mode == LoadMode::Replace)
        for (std::size_t i = scenes.open.size(); i-- > 0;)
            if (scenes.open[i].get() != scenes.persistent && !scenes.open[i]->kept_) Unload(*scenes.open[i]);
    // Listed before it is built, so that hooks called during the build can already find it.
    scenes.open.push_back(std::move(loaded));
    try {
        scenes.builder(scene);
    } catch (...) {
        Unload(scene);
        throw;
    }
    return scene;
}

void Scenes::Unload(Scene& scene) {
    const auto place =
        std::find_if(scenes.open.begin(), scenes.open.end(), [&](const auto& one) { return one.get() == &scene; });
    if (place == scenes.open.end()) return;
    // Off the list before objects are switched off: their hooks no longer find the scene, and
    // unloading it again returns above.
    std::unique_ptr<Scene> gone = std::move(*place);
    scenes.open.erase(place);
    if (&scene == scenes.persistent) scenes.persistent = nullptr;
    scene.unloading_ = true;
    for (std::size_t i = 0; i < scene.roots_.size(); i++) scene.roots_[i]->SetActive(false);
    Destruction::Mark(std::move(gone));
}

Scene* Scenes::Find(std::string_view name) {
    for (const auto& scene : scenes.open)
        if (scene->Name() == name) return scene.get();
    return nullptr;
}

const std::vector<std::unique_ptr<Scene>>& Scenes::Open() {
    return scenes.open;
}

Scene& Scenes::Current() {
    for (const auto& scene : scenes.open)
        if (scene.get() != scenes.persistent && !scene->kept_) return *scene;
    return Persistent();
}

Scene& Scenes::Persistent() {
    // Also makes a new one when the former was unloaded, since Unload() clears the pointer.
    if (!scenes.persistent) scenes.persistent = scenes.open.emplace_back(std::make_unique<Scene>("Persistent")).get();
    return *scenes.persistent;
}

void Scenes::KeepAcrossLoads(SceneObject& object) {
    Scene& persistent = Persistent();
    // Makes the object a root of its old scene first, so that no parent there still holds it when
    // it changes scenes.
    object.SetParent(nullptr);
    if (object.scene_ == &persistent) return;
    std::unique_ptr<SceneObject> taken = object.TakeFromOwner();
    object.MoveToScene(persistent);
    persistent.roots_.push_back(std::move(taken));
}

void Scenes::Reset() {
    while (!scenes.open.empty()) Unload(*scenes.open.back());
    Destruction::Run();
    scenes.builder = nullptr;
}

}  // namespace Corvane
