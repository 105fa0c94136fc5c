/*
 * Paints sprites as quads in the world. The caller takes a pair of axes from the camera or the
 * ground, may turn or scale them, and PaintSprite spans the quad along them.
 */
#include "Engine/Drawing/SpaceSprites.h"

#include <numbers>

#include "Engine/Camera.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/SceneObject.h"
#include "Engine/Vectors.h"

namespace Corvane {

Axes Axes::OfCamera(const SceneObject& seen) {
    const Camera* camera = Camera::Seeing(seen);
    if (!camera) return {};
    const Matrix& place = camera->Object().Place().World();
    return {place.x, place.y};
}

Axes Axes::OfGround(const SceneObject& seen) {
    const Vec3 right = OfCamera(seen).x;
    // A quarter turn of right about the vertical: (1, 0, 0) gives (0, 0, 1).
    return {right, {-right.z, 0, right.x}};
}

Axes Axes::Turned(float degrees) const {
    if (degrees == 0) return *this;
    const float turn = degrees * std::numbers::pi_v<float> / 180;
    return Towards(x * std::cos(turn) + y * std::sin(turn));
}

Axes Axes::Towards(Vec3 direction) const {
    const Vec2 seen{Dot(direction, x), Dot(direction, y)};
    const float length = seen.Length();
    // A direction straight along the view projects to almost nothing and gives no angle, so the
    // axes stay as they are.
    if (length < 1e-5f) return *this;
    const auto [cos, sin] = seen / length;
    return {x * cos + y * sin, y * cos - x * sin};
}

void PaintSprite(Painter& painter, const Sprite& sprite, Vec3 at, const Axes& axes, Color color) {
    const Vec2 size = sprite.size / sprite.pixelsPerUnit;
    const Vec3 x = axes.x * size.x, y = axes.y * size.y;
    // A pivot of 0.5, 0.5 puts the corner half a width and half a height before `at`.
    const Vec3 corner = at - x * sprite.pivot.x - y * sprite.pivot.y;
    const Rect& uv = sprite.uv;
    painter.SpaceQuad(sprite.texture, {{{corner, {uv.x, uv.y}, color},
                                        {corner + y, {uv.x, uv.Top()}, color},
                                        {corner + x + y, {uv.Right(), uv.Top()}, color},
                                        {corner + x, {uv.Right(), uv.y}, color}}});
}

}  // namespace Corvane
