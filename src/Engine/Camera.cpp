/*
 * Computes the matrices of a camera without perspective and keeps the list of active cameras,
 * which Enabled() and Disabled() maintain. Main() picks from that list, while a scene's isApart
 * flag decides whether its objects belong to the main camera or to one of their own scene.
 */
#include "Engine/Camera.h"

#include "Engine/Drawing/Texture.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

std::vector<Camera*> activeCameras;

}  // namespace

Vec2 Camera::Size() const {
    return target ? target->Size() : Vec2{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

Matrix Camera::Eye() const {
    const Transform& place = Object().Place();
    return Corvane::Place(place.Position(), place.WorldRotation(), {1, 1, 1});
}

Matrix Camera::WorldToScreen() const {
    const Vec2 size = Size();
    // With halfHeight 5 and a height of 1000 pixels, one world unit is 100 pixels.
    const float pixels = size.y / (2 * halfHeight);
    // Puts the centre of the view at half the size and leaves z unscaled, as a distance in world
    // units.
    const Matrix toScreen{{pixels, 0, 0}, {0, pixels, 0}, {0, 0, 1}, {size.x / 2, size.y / 2, 0}};
    return toScreen * Eye().Inverse();
}

const std::vector<Camera*>& Camera::All() {
    return activeCameras;
}

Camera* Camera::Main() {
    for (Camera* camera : activeCameras)
        if (!camera->isInterface && !camera->shadows && !camera->Object().OwnScene().isApart) return camera;
    return nullptr;
}

Camera* Camera::Seeing(const SceneObject& object) {
    return object.OwnScene().isApart ? object.OwnScene().FindComponent<Camera>() : Main();
}

bool Camera::Sees(const SceneObject& object) const {
    const Scene &own = Object().OwnScene(), &other = object.OwnScene();
    // Either scene being apart is enough to separate them, so the check works in both directions.
    return &own == &other || !(own.isApart || other.isApart);
}

void Camera::Enabled() {
    activeCameras.push_back(this);
}

void Camera::Disabled() {
    std::erase(activeCameras, this);
}

// `apart` is stored in the scene, so it affects everything in it, not just this camera.
ELEMENT(Camera)
    .Value("halfHeight", &Camera::halfHeight)
    .Value("apart", [](Camera& camera, bool apart) { camera.Object().OwnScene().isApart = apart; })
    .Value("depth", &Camera::depth)
    .Value("background", &Camera::background);

}  // namespace Corvane
