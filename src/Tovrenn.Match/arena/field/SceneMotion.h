#pragma once

#include "Engine/SceneObject.h"

// Components that turn parts of a scenery.

namespace Korrund {

// turns the object to that direction of the world, and keeps it upright
void SetForward(Corvane::SceneObject& object, Corvane::Vec3 direction);

class RotateOverTime : public Corvane::Component {
public:
    Corvane::Vec3 rotation{1, 1, 1};  // degrees a second, about its own axes

    void LateUpdate();
};

// Keeps the direction that the main camera had at its creation, however its parents turn.
class FaceCamera : public Corvane::Component {
public:
    void Created();
    void LateUpdate() { SetForward(Object(), axis_); }

private:
    Corvane::Vec3 axis_;
};

}  // namespace Korrund
