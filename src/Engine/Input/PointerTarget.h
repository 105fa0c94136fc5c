#pragma once

#include "base/Geometry.h"

namespace Corvane {

class Camera;
class SceneObject;

// What pointers can hit: everything that a canvas draws, and areas that draw nothing.
class PointerTarget {
public:
    virtual ~PointerTarget() = default;

    bool raycastTarget = true;  // off: pointers pass through

    // Whether it lies under a point of the screen, seen through that camera (null: straight on the screen). Groups and
    // masks above have let the point through already.
    virtual bool IsHit(const SceneObject& object, Vec2 screen, Camera* camera);
};

// On a canvas: decides what can be hit there, in place of each target's own setting.
class PointerFilter {
public:
    virtual ~PointerFilter() = default;
    virtual bool Accepts(const PointerTarget& target) const = 0;
};

}  // namespace Corvane
