/*
 * Converts points between the game's world, the screen and the interface's world, and draws single
 * canvases into textures. The conversions go through Camera(), which falls back to the main
 * camera. RenderCanvas has a camera of its own, made at the first call and kept for later ones.
 */
#include "Corvane.Runtime/ui/UIManager.h"

#include <cmath>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Input/Input.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "Engine/ScreenPoint.h"

namespace Corvane {

void UIManager::Created() {
    // Without this, loading another scene could remove the object together with its cameras.
    Scenes::KeepAcrossLoads(Object());
}

Camera* UIManager::Camera() const {
    return uiCamera ? uiCamera.Get() : Corvane::Camera::Main();
}

void UIManager::SetCameraOn(bool on) const {
    // The main camera is left alone, even when Camera() falls back to it.
    if (uiCamera) uiCamera->SetEnabled(on);
}

Vec3 UIManager::WorldToUIWorld(Vec3 position) const {
    const Corvane::Camera* main = Corvane::Camera::Main();
    // The screen is the common ground of both cameras. If either is lacking, the position is
    // returned unchanged.
    return main && Camera() ? Camera()->ScreenToWorldPoint(main->WorldToScreenPoint(position)) : position;
}

Vec3 UIManager::ScreenToWorldPoint(Vec2 screenPosition, const SceneObject& element) const {
    const std::optional<Vec2> local = ScreenToElement(element.Place(), screenPosition, Camera());
    // The zero vector stands for a failed conversion, so callers can't tell it from a real point
    // at the origin.
    return local ? element.Place().ToWorld({local->x, local->y, 0}) : Vec3();
}

Vec2 UIManager::WorldToScreenPoint(Vec3 worldPosition) const {
    const Vec3 point = Camera() ? Camera()->WorldToScreenPoint(worldPosition) : worldPosition;
    return {point.x, point.y};
}

TexturePtr UIManager::RenderCanvas(const Canvas& canvas) {
    if (!renderCamera_) {
        SceneObject& object = Object().AddChild("RenderCamera");
        renderCamera_ = &object.Add<Corvane::Camera>();
        renderCamera_->SetEnabled(false);  // it is used for explicit renderings only
        renderCamera_->isInterface = true;
        renderCamera_->background = {0, 0, 0, 1};
    }
    const Transform& place = canvas.Object().Place();
    const Rect area = place.GetRect();
    const Vec3 low = place.ToWorld({area.x, area.y, 0}), high = place.ToWorld({area.Right(), area.Top(), 0});
    // The size is measured in world units, so the scale of the canvas counts. Fractions are cut
    // off: 719.6 becomes 719, and anything below 1 becomes 0 and gives no picture.
    const int width = static_cast<int>(std::abs(high.x - low.x)), height = static_cast<int>(std::abs(high.y - low.y));
    if (width == 0 || height == 0) return nullptr;

    const Vec3 middle = place.ToWorld({area.Center().x, area.Center().y, 0});
    // Moves the camera 100 units back from the middle along the canvas's own z direction, so a
    // turned canvas is still seen from the front.
    renderCamera_->Object().Place().SetPosition(middle - place.World().Direction({0, 0, 1}) * 100);
    // Half of the texture's height: 720 pixels give 360, so that one world unit fills one pixel.
    renderCamera_->halfHeight = static_cast<float>(height) / 2;
    const auto picture = std::make_shared<Texture>(Texture::Kind::Target, width, height, "canvas");
    Drawing::Render(*renderCamera_, picture, &canvas.Object());
    return picture;
}

void UIManager::StopInput() {
    Input::SetOn(false);
}
void UIManager::RestoreInput() {
    Input::SetOn(true);
}

ELEMENT(UIManager).Value("uiCamera", &UIManager::uiCamera);

}  // namespace Corvane
