#include "game/SceneViewer.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/LocalizerFactories.h"
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Corvane.Runtime/ui/IView.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Korrund {

using namespace Corvane;

void SceneViewer::Created() {
    SceneFiles::SetFolder(ProgramFolder() / "content");
    Scenes::SetBuilder(SceneFiles::Build);
    auto content = std::make_shared<ResourcesLoader>(ProgramFolder() / "content");
    auto texts =
        Localisation::Init(LanguageOfCode(language_), std::make_unique<XmlLocalizerFactory>(content, "texts/"));
    texts->Run([this, self = Ref<SceneViewer>(this)] {
        if (self) Show();
    });
}

void SceneViewer::Show() {
    textsLoaded_ = true;
    try {
        const Ref<Scene> before = scene_;
        scene_ = &Scenes::Load(name_, LoadMode::Add);
        if (before) Scenes::Unload(*before);
        mistake_.clear();
        for (const auto& root : scene_->Roots())
            if (auto* view = root->Get<IView>()) view->Open({});
    } catch (const Error& error) {
        if (mistake_ != error.what()) LOG_ERROR(error.what());
        mistake_ = error.what();
    }
}

void SceneViewer::Update() {
    if (!textsLoaded_ || Clock::RealTime() < nextLook_) return;
    nextLook_ = Clock::RealTime() + 0.25;
    if (SceneFiles::HaveChanged()) Show();
}

}  // namespace Korrund
