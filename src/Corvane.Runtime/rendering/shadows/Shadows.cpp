/*
 * Renders the shadows of a scene into a texture with a second camera and hands that texture to the
 * materials that show them. ShadowCaster creates the map and announces each new one by its signal.
 * ShadowReceiver connects to that signal and also takes the map that exists already, so it gets
 * one whichever came first. ShadowRenderer works apart from both: it passes its skew matrix and
 * height settings to the renderers below it.
 */
#include "Corvane.Runtime/rendering/shadows/Shadows.h"

#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

constexpr const char* shadowShader = "Sprites/ShadowRendering";
// Registered during static initialization; the comma expression turns the call into a value for
// the constant. A picture alpha of 0.5 under a tint alpha of 0.5 writes 0.25.
[[maybe_unused]] const bool hasShadowShader =
    (RegisterShader(shadowShader, "void main() { pixel = vec4(Picture(uv).a * tint.a); }"), true);

}  // namespace

void ShadowCaster::Created() {
    refCamera_ = Object().Get<Camera>();
    if (!refCamera_) return;
    if (!shadowCamera) shadowCamera = &Object().AddChild("ShadowCamera").Add<Camera>();
    SceneObject& eye = shadowCamera->Object();
    eye.SetParent(&Object());
    eye.Place().SetLocalPosition({});
    eye.Place().SetLocalRotation({});
    eye.Place().SetLocalScale({1, 1, 1});
    // Disabled until RefreshShadowMap has given it a target.
    shadowCamera->SetEnabled(false);
    shadowCamera->halfHeight = refCamera_->halfHeight;
    shadowCamera->depth = refCamera_->depth - 1;
    shadowCamera->background = {0, 0, 0, 1};
    shadowCamera->shadows = {Material::Shared(shadowShader), maxHeight, minScale};
    RefreshShadowMap();
    shadowCamera->SetEnabled(true);
    // The callback captures this, so Destroyed has to end the subscription.
    resized_ = System::onScreenResized().Connect([this] { RefreshShadowMap(); });
}

void ShadowCaster::RefreshShadowMap() {
    if (!refCamera_ || !shadowCamera) return;
    const Vec2 size = refCamera_->Size();
    shadowMap_ = std::make_shared<Texture>(Texture::Kind::Field, static_cast<int>(size.x), static_cast<int>(size.y),
                                           "ShadowMap");
    shadowCamera->target = shadowMap_;
    // Receivers keep the map in their materials, so each new texture has to be announced, or they
    // would go on sampling the previous one.
    onShadowMapCreated(shadowMap_);
}

void ShadowCaster::LateUpdate() {
    if (refCamera_ && shadowCamera) shadowCamera->halfHeight = refCamera_->halfHeight;
}

void ShadowCaster::Destroyed() {
    resized_.End();
    shadowMap_ = nullptr;
}

// Looks for the caster of its own scene, because the caster of the previous one may live until the end of the frame.
void ShadowReceiver::Started() {
    // The first caster found wins. Without one, the material keeps its values.
    for (const auto& root : Object().OwnScene().Roots())
        if (auto* caster = root->GetInChildren<ShadowCaster>()) {
            mapCreated_ = caster->onShadowMapCreated.Connect([this](const TexturePtr& map) { OnShadowMap(map); });
            return OnShadowMap(caster->GetShadowMap());
        }
}

void ShadowReceiver::OnShadowMap(const TexturePtr& map) {
    auto* renderer = Object().Get<Renderer>();
    if (!renderer || !map) return;
    Material& material = renderer->OwnMaterial();
    material.Set("_ShadowTex", map);
    // Inverted for each channel: a shadowColor of (0.2, 0.3, 0.4, 1) is stored as (0.8, 0.7, 0.6,
    // 0).
    material.Set("_Color", Color{1 - shadowColor.r, 1 - shadowColor.g, 1 - shadowColor.b, 1 - shadowColor.a});
}

void ShadowRenderer::Created() {
    ComputeSkewMatrix();
    UpdateRenderer();
}

void ShadowRenderer::ComputeSkewMatrix() {
    // A point (x, y) goes to (scale.x * x + skew.x * y + offset.x, skew.y * x + scale.y * y +
    // offset.y). With a skew of (0.5, 0), unit scale and no offset, (0, 2) becomes (1, 2).
    skewMatrix_ = {{scale.x, skew.y, 0}, {skew.x, scale.y, 0}, {0, 0, 1}, {offset.x, offset.y, 0}};
}

void ShadowRenderer::UpdateRenderer() {
    for (Renderer* renderer : Object().GetAllInChildren<Renderer>())
        renderer->SetShadow({skewMatrix_, heightScale, projectGround});
}

ELEMENT(ShadowCaster)
    .Value("maxHeight", &ShadowCaster::maxHeight)
    .Value("minScale", &ShadowCaster::minScale)
    .Value("shadowCamera", &ShadowCaster::shadowCamera);
ELEMENT(ShadowReceiver).Value("shadowColor", &ShadowReceiver::shadowColor);
ELEMENT(ShadowRenderer)
    .Value("shadowSkew", &ShadowRenderer::skew)
    .Value("shadowScale", &ShadowRenderer::scale)
    .Value("shadowOffset", &ShadowRenderer::offset)
    .Value("heightScale", &ShadowRenderer::heightScale)
    .Value("projectGround", &ShadowRenderer::projectGround);
ELEMENT(SpriteShadowRenderer).Like("ShadowRenderer");

}  // namespace Corvane
