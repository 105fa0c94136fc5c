#include "Engine/Camera.h"

#include "Engine/Drawing/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

std::vector<Camera*> activeCameras;

}  // namespace

Vec2 Camera::Size() const {
    return target ? target->Size() : Vec2{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

Matrix Camera::WorldToScreen() const {
    const Transform& place = Object().Place();
    const Vec2 size = Size();
    const float pixels = size.y / (2 * halfHeight);
    const Matrix toScreen{{pixels, 0, 0}, {0, pixels, 0}, {0, 0, 1}, {size.x / 2, size.y / 2, 0}};
    return toScreen * Corvane::Place(place.Position(), place.WorldRotation(), {1, 1, 1}).Inverse();
}

const std::vector<Camera*>& Camera::All() {
    return activeCameras;
}

Camera* Camera::Main() {
    for (Camera* camera : activeCameras)
        if (!camera->isInterface) return camera;
    return nullptr;
}

void Camera::Enabled() {
    activeCameras.push_back(this);
}

void Camera::Disabled() {
    std::erase(activeCameras, this);
}

}  // namespace Corvane
