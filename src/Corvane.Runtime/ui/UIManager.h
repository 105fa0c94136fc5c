#pragma once

#include "Engine/Camera.h"

namespace Corvane {

class Canvas;

// The camera and the input of the interface. It lives until the program ends.
class UIManager : public Component {
public:
    Ref<Corvane::Camera> uiCamera;

    Corvane::Camera* Camera() const;  // the interface's camera, or else the main one
    void EnableUICamera() { SetCameraOn(true); }
    void DisableUICamera() { SetCameraOn(false); }

    // Converts a position in the game's world into the interface's world.
    Vec3 WorldToUIWorld(Vec3 position) const;
    // The point of the element's plane that lies under a point of the screen.
    Vec3 ScreenToWorldPoint(Vec2 screenPosition, const SceneObject& element) const;
    Vec2 WorldToScreenPoint(Vec3 worldPosition) const;

    // Draws one canvas into a texture of its size. Null without a window.
    std::shared_ptr<Texture> RenderCanvas(const Canvas& canvas);

    void StopInput();  // the back key still works
    void RestoreInput();

    void Created();

private:
    void SetCameraOn(bool on) const;

    Ref<Corvane::Camera> renderCamera_;
};

}  // namespace Corvane
