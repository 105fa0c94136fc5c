#pragma once

#include "Engine/SceneObject.h"

// What turns things of a scenery.

namespace Korrund {

void SetForward(Corvane::SceneObject& object, Corvane::Vec3 direction);  // in the world; it stays upright

class RotateOverTime : public Corvane::Component {
public:
    Corvane::Vec3 rotation{1, 1, 1};  // degrees a second, about its own axes

    void LateUpdate();
};

// Goes on looking the way that the main camera did when it was made, however its parents turn.
class FaceCamera : public Corvane::Component {
public:
    void Created();
    void LateUpdate() { SetForward(Object(), axis_); }

private:
    Corvane::Vec3 axis_;
};

}  // namespace Korrund
