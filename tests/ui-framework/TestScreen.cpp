/*
 * Checks how the interface adapts to screen size and to cutouts. Each test changes the global
 * screen or platform facts, runs a frame so that the components react, and then reads the
 * resulting scale or offsets. Those facts are shared by the tests of a process, so the fixture
 * puts them back afterwards.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/screen/CanvasScaler.h"
#include "Corvane.Runtime/ui/screen/SafeAreaResizer.h"
#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

class ScreenTest : public testing::Test {
protected:
    ~ScreenTest() override {
        Engine::Reset();
        Screen::SetSize(1080, 1920);
        Platform::Reset();
        System::Reset();
    }
    SceneObject& canvas = Scenes::Persistent().AddObject("canvas");
};

TEST_F(ScreenTest, TheInterfaceScalesWithTheScreen) {
    struct Case {
        int width, height;
        float match, scale;
    };
    // At 1080x2400, height alone would give 2400 / 1920 = 1.25 and leave 864 units of width, less
    // than the minimal 1080, so the expected scale is 1. The match is width / height / 0.66,
    // except at 1400x2000, where the 0.3 set below remains, and at 2000x1000, where it is 1.
    for (const Case& one : {Case{1080, 2400, 0.45f / 0.66f, 1}, Case{1440, 2560, 0.5625f / 0.66f, 2560.0f / 1920},
                            Case{1400, 2000, 0.3f, 2000.0f / 1920}, Case{2000, 1000, 1, 1000.0f / 1920}}) {
        Screen::SetSize(one.width, one.height);
        SceneObject& object = Scenes::Persistent().AddObject("canvas");
        auto& shown = object.Add<Canvas>();
        auto& scaler = object.Add<CanvasScaler>();
        scaler.minimalWidth = 1080;
        scaler.match = 0.3f;
        object.Add<UIScaler>();
        Engine::Frame(0);
        EXPECT_NEAR(scaler.match, one.match, 0.001f) << one.width;
        EXPECT_NEAR(shown.scaleFactor, one.scale, 0.001f) << one.width;
        EXPECT_NEAR(object.Place().GetRect().width, static_cast<float>(one.width) / one.scale, 0.1f);
    }
}

TEST_F(ScreenTest, PanelsShrinkIntoTheSafeArea) {
    Platform::Facts().cutout = ScreenEdges{.top = 90};
    canvas.Add<Canvas>();
    SceneObject &page = canvas.AddChild("page"), &inside = canvas.AddChild("inside");
    page.Place().Fill();
    inside.Place().Fill();
    inside.Place().SetOffsets({0, 0}, {0, -200});
    auto& resizer = page.Add<SafeAreaResizer>();
    inside.Add<SafeAreaResizer>();
    Engine::Frame(0);
    EXPECT_EQ(page.Place().OffsetMax(), (Vec2{0, -90}));
    EXPECT_EQ(page.Place().OffsetMin(), (Vec2{0, 0}));
    // The inner panel already ends 200 below the top, beyond the cutout's 90, so it isn't moved.
    EXPECT_EQ(inside.Place().OffsetMax(), (Vec2{0, -200}));
    Platform::Facts().rotation = 2;
    Engine::Frame(0);
    EXPECT_EQ(page.Place().OffsetMax(), (Vec2{0, 0}));
    // Rotated by two, the cutout lies at the bottom: the top offset must return to 0 while the
    // bottom one becomes 90.
    EXPECT_EQ(page.Place().OffsetMin(), (Vec2{0, 90}));
    // Done twice to show that the offsets are set anew and don't add up.
    for (int times = 0; times < 2; times++) {
        resizer.DisplayIntoRectangle(inside);
        EXPECT_EQ(page.Place().OffsetMax(), (Vec2{0, -200}));
        EXPECT_EQ(page.Place().OffsetMin(), (Vec2{0, 90}));
    }
}

}  // namespace
}  // namespace Corvane
