#pragma once

#include "Engine/Camera.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/SceneObject.h"

namespace Korrund {

// Draws a scenery into a texture of the screen's size, for behind the lobby. It travels across the scenery as the pages
// are swiped, and a little as the device is tilted.
class LobbyCamera : public Corvane::Component {
public:
    float width = 100, height = 10;  // of its travel
    float gyroXSensibility = 0.05f, gyroYSensibility = 0.2f;

    Corvane::Camera& Camera() const { return *Object().Get<Corvane::Camera>(); }
    const Corvane::TexturePtr& Texture() const { return Camera().target; }

    void SetHorizontalPosition(float normalizedPos) { normPos_ = normalizedPos; }  // 0 to 1, from the next frame on
    void SetPosition(Corvane::Vec2 normalized);                                    // 0.5 0.5 is its default place
    void StoreDefault() { defaultMatrix_ = Object().Place().World(); }
    void RestoreDefault();

    void Created();
    void Enabled();  // takes its place, and how the device is held, as the default
    void Update();

private:
    Corvane::Matrix defaultMatrix_;
    Corvane::Rotation gyroDefault_;  // undoes how the device was held
    float normPos_ = 0;
};

}  // namespace Korrund
