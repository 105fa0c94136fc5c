#pragma once

#include "Engine/Drawing/Sprite.h"
#include "base/Geometry.h"

// For renderers that paint pictures in the world's coordinates.

namespace Corvane {

class SceneObject;

class Painter;

// Where a picture's right and up point in the world.
struct Axes {
    Vec3 x{1, 0, 0}, y{0, 1, 0};

    static Axes OfCamera(const SceneObject& seen);  // the one that shows that object
    static Axes OfGround(const SceneObject& seen);  // seen from above, with its right where the camera has it

    Axes Turned(float degrees) const;    // counter-clockwise
    Axes Towards(Vec3 direction) const;  // turned until x points along what its plane shows of that direction
    Axes operator*(float scale) const { return {x * scale, y * scale}; }
};

// With its pivot at `at`, and as large as it is in the world where the axes are one unit long.
void PaintSprite(Painter& painter, const Sprite& sprite, Vec3 at, const Axes& axes, Color color);

}  // namespace Corvane
