/*
 * Renders the template "WindowSides" into a texture of the screen's size and hands it to Drawing
 * for the sides. Update decides when a painting is due, and Paint builds a temporary stage with
 * its own camera and canvas for it. The height is noted only once no picture is awaited, so an
 * incomplete painting is repeated.
 */
#include "game/WindowSides.h"

#include <algorithm>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Korrund {

void WindowSides::Update() {
    if (Window::Width() == Screen::Width() || paintedHeight_ == Screen::Height() || Clock::RealTime() < nextTry_)
        return;
    // waits for the first picture of a scene, because the content has loaded then
    if (!Scenes::FindComponent<Image>()) return;
    nextTry_ = Clock::RealTime() + 0.2;  // limits repeated paintings while the window is being resized
    if (Paint()) paintedHeight_ = Screen::Height();
}

bool WindowSides::Paint() {
    const Vec2 column{1440, 1920};  // units
    SceneObject& stage = Object().AddChild("stage");
    stage.Destroy();  // at the end of the frame
    auto& camera = stage.AddChild("camera").Add<Camera>();
    camera.SetEnabled(false);
    camera.isInterface = true;
    // Half of 1920 is 960, so the camera sees exactly the height of the column.
    camera.halfHeight = column.y / 2;
    camera.Object().Place().SetLocalPosition({0, 0, -100});
    SceneObject& plane = stage.AddChild("plane");
    plane.SetActive(false);
    auto& canvas = plane.Add<Canvas>();
    canvas.mode = Canvas::Mode::World;
    canvas.camera = &camera;
    plane.Place().SetSize(column);
    plane.SetActive(true);
    SceneFiles::BuildTemplate("WindowSides", plane);

    const auto picture = std::make_shared<Texture>(Texture::Kind::Target, Screen::Width(), Screen::Height(), "sides");
    Drawing::Render(camera, picture, &plane);
    Drawing::SetSides(picture);
    // Destroying waits for the end of the frame, so this hides the stage until then.
    stage.SetActive(false);
    // The painting is already in use at this point, even if false leads to another try.
    return std::ranges::none_of(plane.GetAllInChildren<Image>(), [](const Image* image) {
        const Texture& texture = *image->GetSprite()->texture;
        return texture.isAwaited && texture.Version() == 0;
    });
}

}  // namespace Korrund
