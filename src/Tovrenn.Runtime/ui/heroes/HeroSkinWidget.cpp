/*
 * Loads a skin's picture through a CardImageLoader and adapts it to the widget once it arrives in
 * OnLoaded(). The requested asset id is kept from the request until Unload(), so repeating a
 * request neither restarts nor reloads it. Returning to the pool unloads the picture, but the tint
 * is kept for the next one.
 */
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"

#include "Corvane.Runtime/ui/pools/SimplePoolableUIMeshObject.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Drawing/Image.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void HeroSkinWidget::SetData(SkinData data) {
    data_ = std::move(data);
    LoadSkin(data_->assetId);
}

void HeroSkinWidget::LoadSkin(const std::string& assetId) {
    if (assetId == loadingAssetId_) return;
    Unload();
    if (loading) loading->SetActive(true);
    // Must follow Unload(), which clears this id.
    loadingAssetId_ = assetId;
    if (assetId.empty()) return;
    loader_ = &(content ? *content : Object()).GetOrAdd<CardImageLoader>();
    loader_->LoadAsset(assetId, [this](const Ref<SceneObject>& picture) { OnLoaded(picture.Get()); });
}

void HeroSkinWidget::Unload() {
    activeObj_ = nullptr;
    loadingAssetId_.clear();
    if (loader_) loader_->Unload();
}

void HeroSkinWidget::SetTint(Color tint) {
    tint_ = tint;
    if (auto* image = activeObj_ ? activeObj_->GetInChildren<Image>() : nullptr) image->SetColor(tint);
}

void HeroSkinWidget::OnLoaded(SceneObject* picture) {
    // Forgetting the id here lets the same picture be requested again after a failure.
    if (!picture) return Unload();
    if (loading) loading->SetActive(false);
    activeObj_ = picture;
    SetTint(tint_);
    if (auto* mesh = picture->GetInChildren<SimplePoolableUIMeshObject>()) mesh->SetSortingOffset(1);
    if (auto* motion = picture->GetInChildren<ClipPlayer>(); motion && !autoPlay) motion->Stop();

    const SceneObject* shopFrame = matchFrame ? picture->FindBelow("ShopFrame") : nullptr;
    if (!shopFrame) return;
    const Transform& frame = shopFrame->Place();
    // The frame's own scale counts too: a rect 400 high at scale 0.5 measures 200, so a widget 600
    // high scales the picture by 3. A frame at x = 10 then needs the picture at x = -30 to be
    // centred.
    const float height = frame.GetRect().height * frame.LocalScale().y;
    if (height <= 0) return;
    const float scale = Object().Place().GetRect().height / height;
    Transform& place = picture->Place();
    place.SetLocalPosition({-scale * frame.LocalPosition().x, -scale * frame.LocalPosition().y, 0});
    place.SetLocalScale({scale, scale, scale});
}

void HeroSkinWidget::OnDeactivate() {
    SimplePoolableObject::OnDeactivate();
    Unload();
}

ELEMENT(HeroSkinWidget).Value("autoPlay", &HeroSkinWidget::autoPlay).Value("matchFrame", &HeroSkinWidget::matchFrame);

}  // namespace Korrund
