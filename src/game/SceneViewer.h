#pragma once

#include <string>

#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Component.h"
#include "Engine/Scenes.h"

namespace Corvane {
class Label;
}

namespace Korrund {

// Shows one scene alone, with the texts and pictures that its file names, and builds it again whenever a scene file
// changes. A mistake in a file is also shown on the screen, above the previous state.
class SceneViewer : public Component {
public:
    explicit SceneViewer(std::string scene) : name_(std::move(scene)) {}

    void Created();
    void Update();

    bool IsReady() const { return textsLoaded_; }
    IViewManager& Views() const { return *views_; }
    Scene& Show(std::string scene);  // replaces the previous scene; throws an Error

private:
    void Refresh();
    void Tell(const std::string& mistake);

    std::string name_;
    std::shared_ptr<IAssetLoader> content_;
    std::unique_ptr<ViewManager> views_;  // for the windows of a scene that plays a match
    Ref<Scene> scene_;
    Ref<Label> mistake_;
    double nextLook_ = 0;
    bool textsLoaded_ = false;
};

}  // namespace Korrund
