#pragma once

#include <memory>
#include <optional>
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

// What the match of a preview's scene offers. It plays while it is enabled.
class PreviewMatch : public Component {
public:
    EntityId OverrideHeroId = NoEntity;  // replaces the scenario's heroes
    std::optional<std::uint32_t> OverrideMasteryLevel;
    Signal<const std::string&> onScenarioLoaded;

    virtual const std::string& CurrentScenarioId() const = 0;
};

// A small match in a popup. It loads one scene of content/scenes/previews at a time, renders it into its image, and
// shows a short explanation. The match runs only while this object is active. The template is PreviewWindow.
class MatchPreview : public Component {
public:
    Ref<RawImage> image;
    Ref<SceneObject> loading;
    Maybe<SceneObject> infoGroup;  // a ClipPlayer on it plays at the start of each scenario
    Ref<Image> icon;
    Ref<LocalizeText> hint;
    PARTS(image, loading, infoGroup, icon, hint)

    // Overrides for the scene's hero; set them before SetPreview.
    EntityId OverrideHeroId = 0;
    std::uint32_t OverrideMasteryLevel = 0;

    // An empty name hides the preview. The old scene is unloaded before the new one is loaded. `loader` must outlive
    // this object.
    void SetPreview(IAssetLoader& loader, const std::string& sceneName);
    void Clear();  // afterwards, the same name can be loaded again

    void Enabled();
    void Disabled() { ShowScene(false); }
    void Update();
    void Destroyed();

private:
    void LoadWantedScene();
    void SetUpScene(const Scene& scene);
    void ShowScene(bool shown);
    void OnScenarioLoaded(const std::string& id);

    IAssetLoader* loader_ = nullptr;
    std::string currentScene_;  // the requested scene
    Owned<SceneOperation> currentOperation_;
    bool loaded_ = false, isUnloading_ = false;

    Ref<Corvane::Camera> sceneCamera_;
    Ref<PreviewMatch> sceneMatch_;
    Subscription scenarioLoaded_;
    TexturePtr renderTexture_;  // shared by all scenes

    std::shared_ptr<const AssetMap> scenarios_;  // contains the scenarios' icons
    Owned<LoadingOperation> scenariosOperation_;
};

}  // namespace Korrund
