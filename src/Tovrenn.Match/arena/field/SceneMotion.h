#pragma once

#include "Engine/SceneObject.h"

// Components that turn parts of a scenery.

namespace Korrund {

// turns the object to that direction of the world, and keeps it upright
void SetForward(SceneObject& object, Vec3 direction);

class RotateOverTime : public Component {
public:
    Vec3 rotation{1, 1, 1};  // degrees a second, about its own axes

    void LateUpdate();
};

// Keeps the direction that the main camera had at its creation, however its parents turn.
class FaceCamera : public Component {
public:
    void Created();
    void LateUpdate() { SetForward(Object(), axis_); }

private:
    Vec3 axis_;
};

}  // namespace Korrund
