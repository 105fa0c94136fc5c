#pragma once

#include "Engine/Component.h"
#include "Engine/Matrix.h"

namespace Corvane {

// Looks along its object's z axis, without perspective.
class Camera : public Component {
public:
    float halfHeight = 5;  // of what it sees, in world units
    int depth = 0;         // cameras draw in this order
    Color background{0, 0, 0, 0};

    // From the world to screen pixels; z is the distance in front of the camera.
    Matrix WorldToScreen() const;
    Vec3 WorldToScreenPoint(Vec3 world) const { return WorldToScreen().Point(world); }
    Vec3 ScreenToWorldPoint(Vec3 screen) const { return WorldToScreen().Inverse().Point(screen); }

    // The first active camera that isn't an interface's own; null when there is none.
    static Camera* Main();
    bool isInterface = false;
};

}  // namespace Corvane
