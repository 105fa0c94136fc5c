#pragma once

#include <memory>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Matrix.h"

namespace Corvane {

class Texture;

// Looks along its object's z axis, without perspective.
class Camera : public Component {
public:
    float halfHeight = 5;             // of what it sees, in world units
    int depth = 0;                    // cameras draw in this order
    Color background{0, 0, 0, 0};     // see-through: what is there already stays
    std::shared_ptr<Texture> target;  // draws into it instead of the screen
    Vec2 Size() const;                // in pixels, of the screen or the target

    // From the world to screen pixels; z is the distance in front of the camera.
    Matrix WorldToScreen() const;
    Vec3 WorldToScreenPoint(Vec3 world) const { return WorldToScreen().Point(world); }
    Vec3 ScreenToWorldPoint(Vec3 screen) const { return WorldToScreen().Inverse().Point(screen); }

    static const std::vector<Camera*>& All();  // that are active, in order of activation
    // The first active camera that isn't an interface's own; null when there is none.
    static Camera* Main();
    bool isInterface = false;  // sees its canvases and nothing else

    void Enabled();
    void Disabled();
};

}  // namespace Corvane
