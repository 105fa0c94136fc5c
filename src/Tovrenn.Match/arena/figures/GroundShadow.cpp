#include "Tovrenn.Match/arena/figures/GroundShadow.h"

#include "Corvane.Runtime/rendering/shadows/Shadows.h"
#include "Engine/Drawing/Renderer.h"
#include "Tovrenn.Match/arena/figures/FigureLook.h"
#include "Tovrenn.Match/arena/figures/Pin.h"

namespace Korrund {

Corvane::SceneObject& AddGroundShadow(Corvane::SceneObject& object, const FigureKit& kit, float radius) {
    const float towardsUs = std::min(8 + 0.16f * radius, 16.0f) / (pixelsPerCell * groundSquash);
    Corvane::SceneObject& shadow = object.AddChild("Shadow");
    shadow.Place().SetLocalPosition({0, 0, towardsUs});
    shadow.Place().SetLocalRotation(Corvane::Rotation::FromAngles({90, 0, 0}));
    auto& disc = shadow.Add<Corvane::SpriteRenderer>();
    disc.SetSprite(kit.shadow);
    disc.SetSize(Corvane::Vec2{2, 2} * (radius / pixelsPerCell));
    disc.SetOnlyShadow(true);
    shadow.Add<Corvane::ShadowRenderer>();
    return shadow;
}

}  // namespace Korrund
