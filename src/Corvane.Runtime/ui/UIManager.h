#pragma once

#include "Engine/Camera.h"

namespace Corvane {

class Canvas;

// The camera of the interface, when it has one, and its input. It lives until the program ends.
class UIManager : public Component {
public:
    Ref<Corvane::Camera> uiCamera;

    Corvane::Camera* Camera() const;  // that of the interface, or else the main one
    void EnableUICamera() { SetCameraOn(true); }
    void DisableUICamera() { SetCameraOn(false); }

    // Where something in the game's world is in the interface's.
    Vec3 WorldToUIWorld(Vec3 position) const;
    // The point of the element's plane that lies under a point of the screen.
    Vec3 ScreenToWorldPoint(Vec2 screenPosition, const SceneObject& element) const;
    Vec2 WorldToScreenPoint(Vec3 worldPosition) const;

    // A picture of one canvas, as large as it is. Null without a window.
    std::shared_ptr<Texture> RenderCanvas(const Canvas& canvas);

    void StopInput();  // the back key still works
    void RestoreInput();

    void Created();

private:
    void SetCameraOn(bool on) const;

    Ref<Corvane::Camera> renderCamera_;
};

}  // namespace Corvane
