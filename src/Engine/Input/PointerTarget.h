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

    // Whether a point of the screen lies on it, seen through that camera (null: straight on the screen). Groups and
    // masks above it have been checked.
    virtual bool IsHit(const SceneObject& object, Vec2 screen, Camera* camera);
};

// On a canvas: decides which of its targets can be hit, instead of their own settings.
class PointerFilter {
public:
    virtual ~PointerFilter() = default;
    virtual bool Accepts(const PointerTarget& target) const = 0;
};

}  // namespace Corvane
