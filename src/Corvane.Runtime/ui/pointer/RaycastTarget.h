#pragma once

#include "Engine/Component.h"
#include "Engine/Input/PointerTarget.h"

namespace Corvane {

// An invisible area that pointers hit. If it is smaller than a finger on the screen, it is enlarged around its middle,
// except on a canvas in the world.
class RaycastTarget : public Component, public PointerTarget {
public:
    bool ensureMinSize = true;

    // The size of a finger in screen pixels, computed at the first call.
    static int MinSize();
    static void SetMinSize(int pixels);  // 0: compute it again

    bool IsHit(const SceneObject& object, Vec2 screen, Camera* camera) override;

protected:
    // The area in the object's own coordinates, enlarged if it is too small.
    static Rect Enlarge(const SceneObject& object, const Rect& area, const Camera* camera);
};

// On a canvas: pointers hit only its RaycastTargets, not what it draws.
class TargetRaycaster : public Component, public PointerFilter {
public:
    bool Accepts(const PointerTarget& target) const override;
    // The targets under a point of the screen, topmost first.
    std::vector<RaycastTarget*> Raycast(Vec2 screen) const;
};

}  // namespace Corvane
