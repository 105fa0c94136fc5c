#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Matrix.h"

namespace Corvane {

class Material;
class Texture;

// Looks along its object's z axis, without perspective.
class Camera : public Component {
public:
    float halfHeight = 5;             // half the height of the visible area, in world units
    int depth = 0;                    // cameras draw in this order
    Color background{0, 0, 0, 0};     // transparent: keeps what is already drawn
    std::shared_ptr<Texture> target;  // draws into it instead of the screen
    Vec2 Size() const;                // in pixels, of the screen or the target

    Matrix Eye() const;  // its place and turn in the world, without any scale
    // From the world to screen pixels; z is the distance in front of the camera.
    Matrix WorldToScreen() const;
    Vec3 WorldToScreenPoint(Vec3 world) const { return WorldToScreen().Point(world); }
    Vec3 ScreenToWorldPoint(Vec3 screen) const { return WorldToScreen().Inverse().Point(screen); }

    static const std::vector<Camera*>& All();  // that are active, in order of activation
    // The first active camera that belongs neither to an interface nor to shadows, nor to a scene kept apart; null when
    // there is none.
    static Camera* Main();
    // The camera that shows this object: the main one, or that of its scene if the scene is kept apart.
    static Camera* Seeing(const SceneObject& object);
    bool Sees(
        const SceneObject& object) const;  // checks only whether the scenes are kept apart, not layers or distance
    bool isInterface = false;              // draws its canvases and nothing else

    // With this it sees only the renderers that have a shadow, and draws that instead of them. A shadow shrinks to
    // `minScale` as its renderer rises to `maxHeight`. Set it before the camera's first frame.
    struct Shadows {
        std::shared_ptr<Material> material;
        float maxHeight = 10, minScale = 0.2f;
    };
    std::optional<Shadows> shadows;

    void Enabled();
    void Disabled();
};

}  // namespace Corvane
