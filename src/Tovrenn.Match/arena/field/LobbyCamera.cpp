/*
 * Slides the camera inside a plane that is fixed when the component is enabled. Update joins the
 * swiped position and the device's tilt into one normalized point, and SetPosition maps it through
 * the stored matrix.
 */
#include "Tovrenn.Match/arena/field/LobbyCamera.h"

#include "Engine/Platform.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Screen.h"
#include "Engine/Vectors.h"
#include "Tovrenn.Match/arena/field/SceneMotion.h"

namespace Korrund {

ELEMENT(LobbyCamera)
    .With<Corvane::Camera>()
    .Value("travelWidth", &LobbyCamera::width)
    .Value("travelHeight", &LobbyCamera::height)
    .Value("gyroXSensibility", &LobbyCamera::gyroXSensibility)
    .Value("gyroYSensibility", &LobbyCamera::gyroYSensibility);

void LobbyCamera::Created() {
    Object().GetOrAdd<Corvane::Camera>().target =
        std::make_shared<Corvane::Texture>(Corvane::Texture::Kind::Target, Screen::Width(), Screen::Height(), "lobby");
}

void LobbyCamera::Enabled() {
    gyroDefault_ = Inverse(Platform::Facts().attitude);
    StoreDefault();
}

void LobbyCamera::Update() {
    const Rotation tilt = gyroDefault_ * Platform::Facts().attitude;
    SetPosition({normPos_ + gyroXSensibility * tilt.y, gyroYSensibility * tilt.x + 0.5f});
}

void LobbyCamera::SetPosition(Vec2 normalized) {
    // With a width of 100, an x of 0.75 lies 25 units along the stored x axis. Nothing is clamped,
    // so tilt can carry the camera past the range.
    Object().Place().SetPosition(
        defaultMatrix_.Point({(normalized.x - 0.5f) * width, (normalized.y - 0.5f) * height, 0}));
}

void LobbyCamera::RestoreDefault() {
    Object().Place().SetPosition(defaultMatrix_.origin);
    SetForward(Object(), defaultMatrix_.z);
}

}  // namespace Korrund
