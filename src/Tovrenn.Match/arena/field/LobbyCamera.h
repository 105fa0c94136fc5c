#pragma once

#include "Engine/Camera.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/SceneObject.h"

namespace Korrund {

// Draws a scenery into a texture of the screen's size, for the lobby's background. It moves across the scenery as pages
// are swiped, and slightly as the device is tilted.
class LobbyCamera : public Component {
public:
    float width = 100, height = 10;  // range of its movement
    float gyroXSensibility = 0.05f, gyroYSensibility = 0.2f;

    Corvane::Camera& Camera() const { return *Object().Get<Corvane::Camera>(); }
    const TexturePtr& Texture() const { return Camera().target; }

    // 0 to 1; takes effect in the next frame
    void SetHorizontalPosition(float normalizedPos) { normPos_ = normalizedPos; }
    void SetPosition(Vec2 normalized);  // 0.5 0.5 is the default position
    void StoreDefault() { defaultMatrix_ = Object().Place().World(); }
    void RestoreDefault();

    void Created();
    void Enabled();  // stores its position and the device's attitude as the default
    void Update();

private:
    Matrix defaultMatrix_;
    Rotation gyroDefault_;  // inverse of the device's attitude at the start
    float normPos_ = 0;
};

}  // namespace Korrund
