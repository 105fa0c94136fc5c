/*
 * Checks how canvases relate to the screen and the camera, and that listeners may change the set
 * of canvases while sizes change. Each test builds its objects in the persistent scene, then
 * restores the screen size and resets the engine.
 */
#include <gtest/gtest.h>

#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

// An element in the upper right corner covers the same pixels on each kind of canvas.
TEST(Canvas, FillsTheScreenWithAndWithoutACamera) {
    Screen::SetSize(540, 960);
    SceneObject& eye = Scenes::Persistent().AddObject("eye");
    eye.Place().SetLocalPosition({7, -3, -20});
    Camera& camera = eye.Add<Camera>();
    for (const Canvas::Mode mode : {Canvas::Mode::Overlay, Canvas::Mode::Camera}) {
        SceneObject& root = Scenes::Persistent().AddObject("canvas");
        Canvas& canvas = root.Add<Canvas>();
        canvas.mode = mode;
        canvas.camera = &camera;
        canvas.scaleFactor = 0.5f;
        canvas.FitToScreen();
        EXPECT_EQ(root.Place().GetRect().Size(), (Vec2{1080, 1920}));
        SceneObject& corner = root.AddChild("corner");
        corner.Place().SetAnchors({1, 1}, {1, 1});
        // The corner is 100 units from both edges, which is 50 pixels at a scale of 0.5: 540 - 50
        // = 490 and 960 - 50 = 910.
        corner.Place().SetAnchoredPosition({-100, -100});
        Vec3 point = corner.Place().Position();
        // Without an event camera the position is already in pixels; otherwise it lies in the
        // world and must be converted.
        if (const Camera* seen = canvas.EventCamera()) point = seen->WorldToScreenPoint(point);
        EXPECT_NEAR(point.x, 490, 0.01f);
        EXPECT_NEAR(point.y, 910, 0.01f);
    }
    Screen::SetSize(1080, 1920);
    Engine::Reset();
}

class OpensAnother : public Component {
public:
    void RectChanged() {
        opened = &Scenes::Persistent().AddObject("another").Add<Canvas>();
        opened->SetEnabled(false);
        opened->Destroy();
    }
    Ref<Canvas> opened;
};

TEST(Canvas, ListenersToItsSizeCanOpenAndCloseCanvases) {
    for (int i = 0; i < 3; i++) {
        SceneObject& root = Scenes::Persistent().AddObject("canvas");
        root.Add<Canvas>();
        root.Add<OpensAnother>();
    }
    Screen::SetSize(1920, 1080);
    Engine::Frame(0);
    Engine::Frame(0);
    // The reference turns false once its canvas is destroyed.
    EXPECT_FALSE(Scenes::Persistent().Roots()[0]->Get<OpensAnother>()->opened);
    Screen::SetSize(1080, 1920);
    Engine::Reset();
}

}  // namespace
}  // namespace Corvane
