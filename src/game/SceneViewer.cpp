/*
 * Shows a single scene and keeps it up to date with its files. Created sets up what the scene
 * needs and starts to load the texts; when they are there, Refresh shows the scene for the first
 * time, and from then on Update calls it after each change of a file. Show replaces the scene and
 * throws when it can't, which Refresh turns into a notice on the screen.
 */
#include "game/SceneViewer.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/LocalizerFactories.h"
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Match/arena/units/PooledEntityViews.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Runtime/core/GraphicSettings.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "game/GameData.h"

namespace Korrund {

void SceneViewer::Created() {
    auto& canvas = Object().Add<Canvas>();
    canvas.overrideSorting = true;
    // High, so that the notice is drawn above the scene's own canvases of a lower order.
    canvas.sortingOrder = 1000;
    SceneObject& notice = Object().AddChild("mistake");
    notice.Place().SetAnchors({0, 0}, {1, 1});
    notice.Place().SetOffsets({40, 40}, {-40, -40});
    mistake_ = &notice.Add<Label>();
    mistake_->SetStyle(TextStyle::Find("d5.inked"));
    mistake_->SetAlign(TextAlign::Center);
    // Lets clicks pass through the notice to the scene below.
    mistake_->raycastTarget = false;
    Tell("");
    GraphicSettings::KeepBoldFont();
    Object().Add<GraphicSettings>(GraphicSettings::FontLog::Silent);
    Object().Add<SoundManager>().sfxMaster = SoundMixer::Find("effects");
    SceneFiles::SetFolder(ProgramFolder() / "content");
    Scenes::SetBuilder(SceneFiles::Build);
    ConnectGameData(
        [](std::string_view table, std::string_view key) { return Localisation::GetLocaleText(table, key); });
    StaticDataManager::EnsureEditorInit();
    auto content = std::make_shared<ResourcesLoader>(ProgramFolder() / "content");
    ContentInstancier::SetLoader(content);
    // Keeps the loader for as long as the viewer. As content_ is declared before views_, it is
    // also destroyed after the views that were made with it.
    content_ = content;
    views_ = std::make_unique<ViewManager>(*content);
    MatchGame::SetViewsOnScreen(&PooledEntityViews());
    auto texts = Localisation::Init(PlayerPrefsManager::DefaultLanguage(),
                                    std::make_unique<XmlLocalizerFactory>(content, "texts/"));
    // The viewer may be gone when the texts arrive, so the Ref is tested before "this" is used.
    texts->Run([this, self = Ref<SceneViewer>(this)] {
        if (self) Refresh();
    });
}

Scene& SceneViewer::Show(std::string scene) {
    // Set before loading, so that after a mistake Refresh tries the same scene again.
    name_ = std::move(scene);
    const Ref<Scene> before = scene_;
    // Loads the new scene before the old one is unloaded. When Load throws, scene_ is unchanged
    // and the old scene stays visible.
    scene_ = &Scenes::Load(name_, LoadMode::Add);
    if (before) Scenes::Unload(*before);
    Tell("");
    // Must precede PresentScene, so that the match has its views when the scene is presented.
    if (auto* match = scene_->FindComponent<FakeMatchManager>()) match->ViewManager = views_.get();
    FakePresenter::PresentScene(*scene_);
    return *scene_;
}

void SceneViewer::Refresh() {
    // Set even if the scene then fails, because Update waits for it and must notice when the file
    // is mended.
    textsLoaded_ = true;
    try {
        Show(name_);
    } catch (const Error& error) {
        // Logs a mistake once, and not again at each change of a file that leaves it in place.
        if (mistake_->Text() != error.what()) LOG_ERROR(error.what());
        Tell(error.what());
    }
}

void SceneViewer::Tell(const std::string& mistake) {
    mistake_->SetPlainText(mistake);
    mistake_->Object().SetActive(!mistake.empty());
}

void SceneViewer::Update() {
    if (!textsLoaded_ || Clock::RealTime() < nextLook_) return;
    // Looks for changes at most four times a second instead of in each frame.
    nextLook_ = Clock::RealTime() + 0.25;
    if (SceneFiles::HaveChanged()) Refresh();
}

}  // namespace Korrund
