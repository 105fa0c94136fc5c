#include "Engine/Scenes.h"

#include <algorithm>

#include "Engine/Destruction.h"
#include "base/Error.h"

namespace Corvane {
namespace {

struct {
    Scenes::Builder builder;
    std::vector<std::unique_ptr<Scene>> open;  // in order of opening
    Scene* persistent = nullptr;
} state;

}  // namespace

Scene::~Scene() {
    for (std::size_t i = 0; i < roots_.size(); i++) roots_[i]->SetActive(false);
    for (std::size_t i = 0; i < roots_.size(); i++) roots_[i]->End();
}

SceneObject& Scene::AddObject(std::string name) {
    SceneObject& object = *roots_.emplace_back(std::make_unique<SceneObject>(std::move(name)));
    object.scene_ = this;
    object.active_ = true;
    return object;
}

void Scenes::SetBuilder(Builder builder) {
    state.builder = std::move(builder);
}

Scene& Scenes::Load(std::string_view name, LoadMode mode) {
    auto loaded = std::make_unique<Scene>(std::string(name));
    Scene& scene = *loaded;
    if (!state.builder) throw Error("no scene " + std::string(name));
    if (mode == LoadMode::Replace)
        for (std::size_t i = state.open.size(); i-- > 0;)
            if (state.open[i].get() != state.persistent) Unload(*state.open[i]);
    state.open.push_back(std::move(loaded));
    try {
        state.builder(scene);
    } catch (...) {
        Unload(scene);
        throw;
    }
    return scene;
}

void Scenes::Unload(Scene& scene) {
    const auto place =
        std::find_if(state.open.begin(), state.open.end(), [&](const auto& one) { return one.get() == &scene; });
    if (place == state.open.end()) return;
    std::unique_ptr<Scene> gone = std::move(*place);
    state.open.erase(place);
    if (&scene == state.persistent) state.persistent = nullptr;
    for (std::size_t i = 0; i < scene.roots_.size(); i++) scene.roots_[i]->SetActive(false);
    Destruction::Mark(std::move(gone));
}

Scene* Scenes::Find(std::string_view name) {
    for (const auto& scene : state.open)
        if (scene->Name() == name) return scene.get();
    return nullptr;
}

const std::vector<std::unique_ptr<Scene>>& Scenes::Open() {
    return state.open;
}

Scene& Scenes::Persistent() {
    if (!state.persistent) state.persistent = state.open.emplace_back(std::make_unique<Scene>("Persistent")).get();
    return *state.persistent;
}

void Scenes::KeepAcrossLoads(SceneObject& object) {
    Scene& persistent = Persistent();
    object.SetParent(nullptr);
    if (object.scene_ == &persistent) return;
    std::unique_ptr<SceneObject> taken = object.TakeFromOwner();
    object.MoveToScene(persistent);
    persistent.roots_.push_back(std::move(taken));
}

void Scenes::Reset() {
    while (!state.open.empty()) Unload(*state.open.back());
    Destruction::Run();
    state.builder = nullptr;
}

}  // namespace Corvane
