/*
 * Shows a player's picture on the Image beside it, with a material that rounds the corners and
 * draws the outline. An id is looked up in the game's list of avatars, and a wallet's picture is
 * requested separately and replaces the default one later. Both answers may come late, so
 * wantedId_ and walletId_ record what is still wanted. Each new picture goes through Show, which
 * also renews the material.
 */
#include "Tovrenn.Runtime/ui/Avatar.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/NftAvatarAssetLoader.h"

namespace Korrund {
namespace {

// Draws a square with round corners. Lengths are fractions of the texture's width.
[[maybe_unused]] const bool avatarShader = (RegisterShader("UI/Avatar", R"(
uniform vec4 _outlineSize, _outlineColor, _uvCenter, _radius;
void main() {
    vec2 size = vec2(textureSize(_MainTex, 0));
    vec2 fromMiddle = abs(uv - _uvCenter.xy) * vec2(1.0, size.y / size.x);
    float corner = _radius.x * 0.65;
    float outside = length(max(fromMiddle - (_radius.x - corner), 0.0)) - corner;
    float soft = max(fwidth(uv.x), 1e-6);
    vec4 seen = mix(texture(_MainTex, uv), vec4(_outlineColor.rgb, 1.0) * _outlineColor.a,
                    smoothstep(-soft, 0.0, outside + _outlineSize.x));
    pixel = seen * tint * (1.0 - smoothstep(-soft, 0.0, outside));
})"),
                                            true);

}  // namespace

ELEMENT(Avatar).Value("outlineColor", &Avatar::outlineColor).Value("outlineSize", &Avatar::outlineSize);

void Avatar::SetID(const std::string& id) {
    // "#42" gives the wallet id "42" and the default avatar meanwhile. Any other id empties
    // walletId_, so a wallet picture requested earlier is ignored when it arrives.
    walletId_ = id.starts_with('#') ? id.substr(1) : "";
    wantedId_ = walletId_.empty() ? id : DEFAULT;
    const Ref<Avatar> self = this;
    if (avatars_.IsLoaded())
        ShowWanted();
    else
        avatars_.Load([self] {
            if (self) self->ShowWanted();
        });
    if (walletId_.empty()) return;
    NftAvatarAssetLoader::GetAvatarSprite(walletId_, [self, asked = walletId_](const SpritePtr& picture) {
        if (self && picture && self->walletId_ == asked) self->Show(picture);
    });
}

void Avatar::ShowWanted() {
    // Show clears wantedId_, so a list that finishes loading after SetSprite or after the wallet's
    // picture doesn't overwrite them.
    if (!wantedId_) return;
    const SpritePtr wanted = avatars_.Find(*wantedId_);
    Show(wanted ? wanted : avatars_.First());
}

void Avatar::SetSprite(SpritePtr sprite) {
    walletId_.clear();
    Show(std::move(sprite));
}

void Avatar::Show(SpritePtr sprite) {
    wantedId_.reset();
    if (auto* image = Object().Get<Image>()) image->SetSprite(std::move(sprite));
    UpdateMaterial();
}

void Avatar::SetColor(Color color) {
    if (auto* image = Object().Get<Image>()) image->SetColor(color);
}

void Avatar::UpdateMaterial() {
    auto* image = Object().Get<Image>();
    if (!image || !image->GetSprite()) return;
    if (!material_) material_ = std::make_shared<Material>("UI/Avatar");
    const Rect& uv = image->GetSprite()->uv;
    const Transform& place = Object().Place();
    const float width = place.GetRect().width;
    // Converts the outline to a fraction of the object's width, and the next line to one of the
    // texture's. With size 4, scale 1 and width 100 this is 0.04; for a sprite that covers half of
    // the texture's width, the shader gets 0.02. Before the layout has given a width, the outline
    // is 0, which avoids a division by zero.
    const float outline = width > 0 ? place.LocalScale().x * static_cast<float>(outlineSize) / width : 0;
    material_->Set("_outlineSize", outline * uv.width);
    material_->Set("_outlineColor", outlineColor);
    material_->Set("_uvCenter", Vec4{uv.x + uv.width / 2, uv.y + uv.height / 2, 0, 0});
    material_->Set("_radius", uv.width / 2);
    image->SetMaterial(material_);
}

}  // namespace Korrund
