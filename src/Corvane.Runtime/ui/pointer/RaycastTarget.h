#pragma once

#include "Engine/Component.h"
#include "Engine/Input/PointerTarget.h"

namespace Corvane {

// An area that pointers hit and that draws nothing. One that is smaller on the screen than a finger counts as larger,
// around its middle; only on a canvas in the world it is as large as it looks.
class RaycastTarget : public Component, public PointerTarget {
public:
    bool ensureMinSize = true;

    // The size of a finger in screen pixels, from the screen at the first call.
    static int MinSize();
    static void SetMinSize(int pixels);  // 0: ask the screen again

    bool IsHit(const SceneObject& object, Vec2 screen, Camera* camera) override;

protected:
    // The area in the object's own coordinates, enlarged where that is wanted.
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
