/*
 * Swaps preview scenes one at a time and shows the current one through a render texture.
 * SetPreview() clears the old scene and notes the wanted name; loading starts at once, or when the
 * old scene is gone. Update() steps the operations and then hands the scene to SetUpScene(), which
 * connects the camera and the match.
 */
#include "Tovrenn.Runtime/ui/MatchPreview.h"

#include "Corvane.Runtime/rendering/shadows/Shadows.h"
#include "Corvane.Runtime/ui/ViewElement.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "base/Rounding.h"
#include "base/Text.h"

namespace Korrund {

// --- changing scenes

void MatchPreview::SetPreview(IAssetLoader& loader, const std::string& sceneName) {
    if (sceneName == currentScene_ && currentOperation_) return;
    loader_ = &loader;
    // Clear() also empties `currentScene_`, so the new name must be set after it.
    Clear();
    currentScene_ = sceneName;
    // While the old scene unloads, only the name is noted. If B and then C are requested while A
    // is going, just C is loaded.
    if (!isUnloading_) LoadWantedScene();
}

void MatchPreview::Clear() {
    ShowScene(false);
    scenarioLoaded_.End();
    sceneCamera_ = nullptr;
    sceneMatch_ = nullptr;
    currentScene_.clear();
    // Only a scene that has arrived needs waiting for. Without one, `isUnloading_` keeps its
    // value, so an unloading from an earlier call still counts.
    if (Scene* scene = currentOperation_ ? currentOperation_->Result().Get() : nullptr) {
        isUnloading_ = true;
        scene->WhenGone([self = Ref<MatchPreview>(this)] {
            if (!self) return;
            self->isUnloading_ = false;
            // No new preview is loaded into a scene that is itself going away.
            if (!self->Object().OwnScene().IsUnloading()) self->LoadWantedScene();
        });
    }
    currentOperation_ = nullptr;
}

void MatchPreview::LoadWantedScene() {
    Object().SetActive(!currentScene_.empty());
    if (currentScene_.empty()) return;
    loaded_ = false;
    image->SetEnabled(false);
    loading->SetActive(true);
    if (infoGroup) infoGroup->SetActive(false);
    currentOperation_ = loader_->LoadSceneAsync("scenes/previews/" + LowerCase(currentScene_), currentScene_, true, 0);
    if (!scenariosOperation_)
        scenariosOperation_ = ContentInstancier::GetAssetMap<AssetMap>(
            "scenarios", [this](std::shared_ptr<const AssetMap> map) { scenarios_ = std::move(map); });
}

void MatchPreview::Update() {
    // The order matters: the scene is stepped only once the scenarios' map has finished, so
    // OnScenarioLoaded() can find the icons when the scene is set up.
    if (!currentOperation_ || loaded_ || scenariosOperation_->Step() || currentOperation_->Step()) return;
    loaded_ = true;
    loading->SetActive(false);
    const Ref<Scene> scene = currentOperation_->Result();
    scene && !scene->IsUnloading() ? SetUpScene(*scene) : Clear();
}

void MatchPreview::Destroyed() {
    Clear();
    scenariosOperation_ = nullptr;
}

// --- the scene

void MatchPreview::SetUpScene(const Scene& scene) {
    sceneCamera_ = scene.FindComponent<Camera>();
    sceneMatch_ = scene.FindComponent<PreviewMatch>();
    if (!sceneCamera_ || !sceneMatch_) return Clear();
    // The overrides are set before ShowScene() enables the match at the end of this method.
    sceneMatch_->OverrideHeroId = OverrideHeroId;
    sceneMatch_->OverrideMasteryLevel = OverrideMasteryLevel;
    scenarioLoaded_ = sceneMatch_->onScenarioLoaded.Connect([this](const std::string& id) { OnScenarioLoaded(id); });
    // The signal tells only of later scenarios, so the current one is shown by hand.
    OnScenarioLoaded(sceneMatch_->CurrentScenarioId());

    if (!renderTexture_) {
        const Rect area = image->Object().Place().GetRect();
        // An image that has no size yet still gets a valid texture: a width of 0.3 rounds to 0 and
        // becomes 1.
        renderTexture_ = std::make_shared<Texture>(Texture::Kind::Target, std::max(1, RoundToInt(area.width)),
                                                   std::max(1, RoundToInt(area.height)), "preview");
        image->SetTexture(renderTexture_);
    }
    sceneCamera_->target = renderTexture_;
    if (auto* shadows = sceneCamera_->Object().Get<ShadowCaster>()) shadows->RefreshShadowMap();
    ShowScene(IsActive());
}

void MatchPreview::Enabled() {
    if (infoGroup) infoGroup->SetActive(false);
    ShowScene(true);
}

// Does nothing until a scene is set up. If this object is enabled or disabled during loading,
// SetUpScene() catches up by passing IsActive().
void MatchPreview::ShowScene(bool shown) {
    if (!sceneCamera_ || !sceneMatch_) return;
    sceneCamera_->Object().SetActive(shown);  // includes the camera of the shadows
    sceneMatch_->SetEnabled(shown);
    if (image) image->SetEnabled(shown);
}

void MatchPreview::OnScenarioLoaded(const std::string& id) {
    if (!infoGroup) return;
    const AssetMap::ItemConfig* config = scenarios_ ? scenarios_->GetItemConfig(id) : nullptr;
    infoGroup->SetActive(config != nullptr);
    if (!config) return;
    icon->SetSprite(config->Picture());
    hint->SetId("gui", config->DescLocId());
    // Stopped first, so that a clip still running from the previous scenario starts over.
    if (auto* anim = infoGroup->Get<ClipPlayer>()) anim->Stop(), anim->Play();
}

PART(MatchPreview);

}  // namespace Korrund
