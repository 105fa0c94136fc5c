#pragma once

#include <memory>
#include <string>

#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "base/Owned.h"

namespace Corvane {
class Camera;
}

namespace Korrund {

class FakeMatchManager;

// A small match in a popup: one scene of content/scenes/previews at a time, filmed into its image, with a line on what
// is shown. The match runs only while this is switched on. Its template is PreviewWindow.
class MatchPreview : public Corvane::Component {
public:
    Corvane::Ref<Corvane::RawImage> image;
    Corvane::Ref<Corvane::SceneObject> loading;
    Corvane::Maybe<Corvane::SceneObject> infoGroup;  // with a ClipPlayer it moves when a scenario starts
    Corvane::Ref<Corvane::Image> icon;
    Corvane::Ref<Corvane::LocalizeText> hint;
    PARTS(image, loading, infoGroup, icon, hint)

    // For the scene's hero; set them before SetPreview.
    EntityId OverrideHeroId = 0;
    std::uint32_t OverrideMasteryLevel = 0;

    // An empty name switches it off. The scene before has gone when the next is loaded. The loader outlives this.
    void SetPreview(Corvane::IAssetLoader& loader, const std::string& sceneName);
    void Clear();  // the same name loads again after this

    void Enabled();
    void Disabled() { ShowScene(false); }
    void Update();
    void Destroyed();

private:
    void LoadWantedScene();
    void SetUpScene(const Corvane::Scene& scene);
    void ShowScene(bool shown);
    void OnScenarioLoaded(const std::string& id);

    Corvane::IAssetLoader* loader_ = nullptr;
    std::string currentScene_;  // that is wanted
    Corvane::Owned<Corvane::SceneOperation> currentOperation_;
    bool loaded_ = false, isUnloading_ = false;

    Corvane::Ref<Corvane::Camera> sceneCamera_;
    Corvane::Ref<FakeMatchManager> sceneMatch_;
    Corvane::Subscription scenarioLoaded_;
    Corvane::TexturePtr renderTexture_;  // serves all its scenes

    std::shared_ptr<const AssetMap> scenarios_;  // their icons
    Corvane::Owned<Corvane::LoadingOperation> scenariosOperation_;
};

}  // namespace Korrund
