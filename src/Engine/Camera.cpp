#include "Engine/Camera.h"

#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Corvane {

Matrix Camera::WorldToScreen() const {
    const Transform& place = Object().Place();
    const float pixels = static_cast<float>(Screen::Height()) / (2 * halfHeight);
    const Matrix toScreen{{pixels, 0, 0},
                          {0, pixels, 0},
                          {0, 0, 1},
                          {static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2, 0}};
    return toScreen * Corvane::Place(place.Position(), place.WorldRotation(), {1, 1, 1}).Inverse();
}

Camera* Camera::Main() {
    for (const auto& scene : Scenes::Open())
        for (const auto& root : scene->Roots())
            for (Camera* camera : root->GetAllInChildren<Camera>())
                if (camera->IsActive() && !camera->isInterface) return camera;
    return nullptr;
}

}  // namespace Corvane
