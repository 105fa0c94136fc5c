#pragma once

#include <string>

#include "Engine/Component.h"
#include "Engine/Scenes.h"

namespace Corvane {
class Label;
}

namespace Korrund {

// Shows one scene alone, with the texts and pictures that its file names, and builds it again whenever a scene file
// changes. A mistake in a file is told on the screen too, over what was there before.
class SceneViewer : public Corvane::Component {
public:
    SceneViewer(std::string scene, std::string language) : name_(std::move(scene)), language_(std::move(language)) {}

    void Created();
    void Update();

private:
    void Show();
    void Tell(const std::string& mistake);

    const std::string name_, language_;
    Corvane::Ref<Corvane::Scene> scene_;
    Corvane::Ref<Corvane::Label> mistake_;
    double nextLook_ = 0;
    bool textsLoaded_ = false;
};

}  // namespace Korrund
