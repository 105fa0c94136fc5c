/*
 * Draws a single picture at its object's place, turned according to its pose. Spin and hops come
 * straight from the clock, so Paint keeps no state between frames.
 */
#include "Tovrenn.Match/arena/effects/FlyingSprite.h"

#include <numbers>

#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/SpaceSprites.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"

namespace Korrund {

void FlyingSprite::Paint(Painter& painter) {
    if (!sprite) return;
    const Matrix& place = Object().Place().World();
    const double time = Clock::Time();
    Vec3 at = place.origin;
    Axes axes = pose == FlyingPose::below ? Axes::OfGround(Object()) : Axes::OfCamera(Object());
    if (pose == FlyingPose::ahead) axes = axes.Towards(place.z);
    // The small margin keeps a sprite that heads almost straight up or down the screen from
    // flipping back and forth.
    if (pose == FlyingPose::upright && Dot(place.z, axes.x) < -0.05f) axes.x = axes.x * -1;
    // A shadow stays on the ground at any height of its object, and ignores lift.
    at.y = pose == FlyingPose::below ? 0 : at.y + lift;
    // Depends on the position, so that the sprites of a row don't hop in step.
    if (bob > 0) at.y += bob * static_cast<float>(std::abs(std::sin(time * 3 * std::numbers::pi + at.z * 0.3f)));
    // The remainder is taken in double before the cast, since a float would lose precision as the
    // game time grows.
    PaintSprite(painter, *sprite, at, axes.Turned(static_cast<float>(std::fmod(spin * time, 360))) * size, {});
}

ELEMENT(FlyingSprite)
    .Like("Renderer")
    .Value("picture", [](FlyingSprite& flier, const std::string& name) { flier.sprite = Pictures::Find(name); })
    .Value("pose", &FlyingSprite::pose)
    .Value("size", &FlyingSprite::size)
    .Value("spin", &FlyingSprite::spin)
    .Value("lift", &FlyingSprite::lift)
    .Value("bob", &FlyingSprite::bob);

}  // namespace Korrund
