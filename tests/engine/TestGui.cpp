/*
 * Checks that developer windows take taps before the canvas behind them, and that lines given in
 * world space appear where the camera sees them. Both tests draw from a function connected to
 * Gui::Pass, which must run in a frame before its effect can be seen.
 */
#include <gtest/gtest.h>

#include "Engine/Canvas.h"
#include "Engine/DeveloperGui/Gui.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Graphic.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "tests/Finger.h"

namespace Corvane {
namespace {

class Behind : public Graphic {
public:
    int clicks = 0;
    void OnPointerClick(PointerEvent&) { clicks++; }
    void Paint(Painter&) override {}
};

class DeveloperWindows : public testing::Test {
protected:
    DeveloperWindows() {
        if (!Window::IsOpen()) Window::Open({.width = 400, .height = 800, .headless = true});
        Screen::SetSize(400, 800);
    }
    // Closes the window so that the next test can open one of the size it needs.
    ~DeveloperWindows() override {
        Window::Close();
        Engine::Reset();
    }
    const Finger finger;
};

TEST_F(DeveloperWindows, ATapReachesTheFrontWindowAndNothingBehind) {
    SceneObject& object = Scenes::Persistent().AddObject("canvas");
    object.Add<Canvas>();
    const Behind& behind = object.Add<Behind>();
    std::string tapped;
    // Both windows cover the upper half of the screen, from y = 400 to 800. The one with the
    // higher order is in front.
    const auto window = [&](const std::string& name, int order) {
        Gui::Window(this, name, {0, 400, 400, 400}, order, [&] {
            if (Gui::Button(name, 300)) tapped += name;
        });
    };
    Subscription pass = Gui::Pass().Connect([&] {
        window("front", 2);
        window("back", 1);
    });
    Engine::Frame(0);
    const Vec2 onButton{30, 600}, below{30, 200};
    finger.Tap(onButton);
    // The button reports the tap when the pass runs again, not during the tap itself.
    Engine::Frame(0);
    EXPECT_EQ(tapped, "front");
    EXPECT_EQ(behind.clicks, 0);
    finger.Tap(below);
    EXPECT_EQ(behind.clicks, 1);

    pass.End();
    // A frame without the pass removes the windows, so the same point now reaches the canvas.
    Engine::Frame(0);
    finger.Tap(onButton);
    EXPECT_EQ(behind.clicks, 2);
}

TEST_F(DeveloperWindows, ALineInTheWorldIsSeenWhereTheCameraSeesIt) {
    Scenes::Persistent().AddObject("camera").Add<Camera>();
    // Reads the red byte of a pixel. Rows are stored from the top, so y, counted from the bottom,
    // is turned round.
    const auto redAt = [](int x, int y) {
        const std::vector<std::uint8_t> pixels = Drawing::Capture()->Read();
        return pixels[static_cast<std::size_t>((799 - y) * 400 + x) * 4];
    };
    Subscription pass = Gui::Pass().Connect([] { Gui::Line({-1, 0, 0}, {1, 0, 0}, {1, 0, 0, 1}); });
    Engine::Frame(0);
    EXPECT_GT(redAt(200, 400), 100);
    EXPECT_EQ(redAt(200, 420), 0);
    EXPECT_EQ(redAt(390, 400), 0);
    pass.End();
    Engine::Frame(0);
    EXPECT_EQ(redAt(200, 400), 0);
}

}  // namespace
}  // namespace Corvane
