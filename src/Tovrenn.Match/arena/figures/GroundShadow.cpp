/*
 * Builds a child object that lies under a figure and shows itself only in the shadow map, with
 * pixels converted to cells.
 */
#include "Tovrenn.Match/arena/figures/GroundShadow.h"

#include "Corvane.Runtime/rendering/shadows/Shadows.h"
#include "Engine/Drawing/Renderer.h"
#include "Tovrenn.Match/arena/figures/FigureLook.h"
#include "Tovrenn.Match/arena/figures/Pin.h"

namespace Korrund {

SceneObject& AddGroundShadow(SceneObject& object, const FigureKit& kit, float radius) {
    // The shift grows with the radius up to 16 pixels, reached at radius 50: a tower's 88 would
    // give 22.08, so it gets 16 / 39.985, about 0.4.
    const float towardsUs = std::min(8 + 0.16f * radius, 16.0f) / (pixelsPerCell * groundSquash);
    SceneObject& shadow = object.AddChild("Shadow");
    shadow.Place().SetLocalPosition({0, 0, towardsUs});
    shadow.Place().SetLocalRotation(Rotation::FromAngles({90, 0, 0}));
    auto& disc = shadow.Add<SpriteRenderer>();
    disc.SetSprite(kit.shadow);
    disc.SetSize(Vec2{2, 2} * (radius / pixelsPerCell));
    disc.SetOnlyShadow(true);
    shadow.Add<ShadowRenderer>();
    return shadow;
}

}  // namespace Korrund
