/*
 * Checks conversions between screen and canvas coordinates on a canvas with and without a camera,
 * and that visual events reach their handlers, even inactive ones. Both tests build their objects
 * in the persistent scene, so each ends with a reset of the engine.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/foundation/VisualEvent.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

void ExpectNear(const Rect& a, const Rect& b) {
    EXPECT_NEAR(a.x, b.x, 0.05f);
    EXPECT_NEAR(a.y, b.y, 0.05f);
    EXPECT_NEAR(a.width, b.width, 0.05f);
    EXPECT_NEAR(a.height, b.height, 0.05f);
}

// An element has the same area on the screen on each kind of canvas.
TEST(Utilities, RectanglesOfTheScreenAndOfElementsAreTheSame) {
    Screen::SetSize(1080, 1920);
    SceneObject& eye = Scenes::Persistent().AddObject("eye");
    // Away from the origin, so that a conversion that ignores the camera's place shows up.
    eye.Place().SetLocalPosition({3, 4, -10});
    for (const bool withCamera : {false, true}) {
        SceneObject& root = Scenes::Persistent().AddObject("canvas");
        auto& canvas = root.Add<Canvas>();
        if (withCamera) {
            canvas.mode = Canvas::Mode::Camera;
            canvas.camera = &eye.GetOrAdd<Camera>();
        }
        canvas.FitToScreen();
        // Screen rectangles count down from the top left, the canvas counts up from its centre:
        // 100 - 540 = -440 and 960 - 50 = 910.
        const Rect top = Utilities::ScreenSpaceToRectTransformSpace({100, 0, 200, 50}, root);
        ExpectNear(top, {-440, 910, 200, 50});
        SceneObject& element = root.AddChild("element");
        element.Place().SetSize({200, 50});
        // Positions count up from the bottom: the centre of the rectangle is 25 below the top, and
        // 1920 - 25 = 1895.
        Utilities::SetAtScreenPosition(element, {200, 1895});
        ExpectNear(Utilities::RectTransformToScreenSpace(element), {100, 0, 200, 50});
        EXPECT_NEAR(Utilities::GetScreenPosition(element, SpriteAlignment::BottomCenter).y, 1870, 0.05f);
    }
    Engine::Reset();
}

// Counts the "ring" events it hears and, if `next` is set, starts another event there while the
// first is still being delivered.
class Echo : public Component, public IVisualEventHandler {
public:
    int heard = 0;
    Ref<SceneObject> next;
    void OnVisualEvent(int hash) override {
        heard += hash == GenerateNameHash("ring");
        if (next) VisualEvent(*next, "ring").Execute();
    }
};

TEST(VisualEvents, ReachHiddenHandlersAlsoWhenNested) {
    SceneObject& root = Scenes::Persistent().AddObject("root");
    SceneObject& hidden = root.AddChild("hidden");
    hidden.SetActive(false);
    SceneObject& other = Scenes::Persistent().AddObject("other");
    auto& first = root.Add<Echo>();
    auto& second = hidden.Add<Echo>();
    auto& third = other.Add<Echo>();
    first.next = &other;
    VisualEvent(root, "ring").Execute();
    EXPECT_EQ(first.heard, 1);
    EXPECT_EQ(second.heard, 1);
    EXPECT_EQ(third.heard, 1);
    Engine::Reset();
}

}  // namespace
}  // namespace Corvane
