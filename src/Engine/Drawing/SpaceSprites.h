#pragma once

#include "Engine/Drawing/Sprite.h"
#include "base/Geometry.h"

// For renderers that paint pictures in the world's coordinates.

namespace Corvane {

class SceneObject;

class Painter;

// The directions in the world of a picture's right and up.
struct Axes {
    Vec3 x{1, 0, 0}, y{0, 1, 0};

    static Axes OfCamera(const SceneObject& seen);  // of the camera that shows that object
    static Axes OfGround(const SceneObject& seen);  // flat on the ground, with the camera's right

    Axes Turned(float degrees) const;    // counter-clockwise
    Axes Towards(Vec3 direction) const;  // turned so that x points along the projection of that direction
    Axes operator*(float scale) const { return {x * scale, y * scale}; }
};

// Paints the sprite with its pivot at `at`. Axes of length 1 give it its natural size in the world.
void PaintSprite(Painter& painter, const Sprite& sprite, Vec3 at, const Axes& axes, Color color);

}  // namespace Corvane
