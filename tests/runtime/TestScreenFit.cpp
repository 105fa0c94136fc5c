/*
 * Checks small layout components on a bare canvas, without a lobby or a server. Each test adds
 * objects to that canvas, sets their sizes, and mostly runs one engine frame so that the
 * components can react. The expected numbers hold for the screen size set in the constructor.
 */
#include <gtest/gtest.h>

#include "Engine/Canvas.h"
#include "Engine/Layout/LayoutGroup.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Tovrenn.Runtime/ui/layout/Reactions.h"
#include "Tovrenn.Runtime/ui/layout/ScreenFit.h"
#include "tests/Finger.h"

namespace Korrund {
namespace {

class ScreenFit : public testing::Test {
protected:
    ScreenFit() {
        Screen::SetSize(1152, 1920);
        canvas.Add<Canvas>();
    }
    // The canvas lives in the persistent scene, so without the reset it would still be there for
    // the next test.
    ~ScreenFit() override { Engine::Reset(); }

    SceneObject& Add(std::string name, Vec2 size) {
        SceneObject& object = canvas.AddChild(std::move(name));
        object.Place().AddRect();
        object.Place().SetSize(size);
        return object;
    }
    // Initialised before the constructor's body runs, which already adds a component to it.
    SceneObject& canvas = Scenes::Persistent().AddObject("canvas");
};

TEST_F(ScreenFit, ScalesAndSpacesByTheWidth) {
    SceneObject& grid = Add("grid", {1152, 400});
    grid.Add<GridGroup>().columns = 3;
    grid.Add<AdjustSpacingBySize>().spacing = {20, 10};
    grid.Add<ScaleBySize>();
    Engine::Frame(0.02f);
    EXPECT_EQ(grid.Get<GridGroup>()->spacing, (Vec2{-76, 10}));
    EXPECT_EQ(grid.Place().LocalScale().x, 0.8125f);

    SceneObject& card = Add("card", {50, 100});
    card.Add<MaintainRatio>().ratio = 0.5f;
    // The ratio is width to height: a height of 200 at 0.5 gives a width of 100, whatever width
    // was set. No frame is run in between.
    card.Place().SetSize({50, 200});
    EXPECT_EQ(card.Place().GetRect().width, 100);
}

TEST_F(ScreenFit, AnElementJoinsTheRowThatHasRoomForIt) {
    SceneObject& row = Add("row", {500, 100});
    row.Add<HorizontalGroup>().spacing = 10;
    SceneObject& inRow = row.AddChild("in row");
    inRow.Place().AddRect();
    inRow.Add<HorizontalGroup>().padding = {300, 0, 0, 0};
    SceneObject& moving = Add("moving", {100, 100});
    moving.Add<ParentOnLayoutSpace>().layoutGroup = row.Get<HorizontalGroup>();
    // The row already uses 300 for the padding, and joining takes 10 for the gap and 100 for the
    // element. At 400 it lacks 10, at 410 it just fits, and at 200 the element has to leave the
    // row again.
    for (const auto& [width, joined] : {std::pair{400, false}, {410, true}, {200, false}}) {
        row.Place().SetSize({static_cast<float>(width), 100});
        Engine::Frame(0.02f);
        EXPECT_EQ(moving.Parent() == &row, joined) << width;
    }
}

TEST_F(ScreenFit, ACanvasStaysAboveTheOneAroundIt) {
    SceneObject& front = Add("front", {100, 100});
    auto& canvasInFront = front.Add<Canvas>();
    front.Add<OffsetSortingOrder>();
    front.Get<OffsetSortingOrder>()->offset = 5;
    // The outer order is set last, and the inner canvas must follow it on the next frame: 100 + 5.
    canvas.Get<Canvas>()->sortingOrder = 100;
    Engine::Frame(0.02f);
    EXPECT_EQ(canvasInFront.Order(), 105);
}

TEST_F(ScreenFit, DisableOnClickHidesItsObjectOnAPressElsewhere) {
    SceneObject& bubble = Add("bubble", {200, 200});
    bubble.Add<DisableOnClick>();
    const Finger finger;
    // This is the middle of the 1152 by 1920 screen and lies on the bubble; the second tap lands
    // well outside its 200 by 200.
    finger.Tap({576, 960});
    EXPECT_TRUE(bubble.IsActive());
    finger.Tap({100, 100});
    EXPECT_FALSE(bubble.IsActive());
}

}  // namespace
}  // namespace Korrund
