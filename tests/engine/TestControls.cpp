/*
 * Drives scroll areas, buttons, toggles and sliders with a simulated finger on a screen of 1080 ×
 * 1920 pixels. Controls made by Make sit in the middle of their parent unless a test moves them,
 * so the centre of the canvas is at (540, 960). Some effects need Engine::Frame to pass time,
 * while others show right after the touch.
 */
#include <gmock/gmock.h>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Engine/Text/Fonts.h"
#include "tests/Finger.h"

namespace Corvane {
namespace {

using Kind = InputEvent::Kind;

class ControlTest : public testing::Test {
protected:
    ControlTest() {
        Screen::SetSize(1080, 1920);
        canvas.Add<Canvas>();
    }
    ~ControlTest() override { Engine::Reset(); }

    SceneObject& canvas = Scenes::Persistent().AddObject("canvas");

    static SceneObject& Make(SceneObject& parent, Vec2 size) {
        SceneObject& object = parent.AddChild("control");
        object.Place().SetSize(size);
        object.Add<Panel>();
        return object;
    }
    Finger finger;
};

TEST_F(ControlTest, AListFollowsTheFingerCoastsAndSwingsBack) {
    SceneObject& view = Make(canvas, {400, 500});  // from y = 710 to 1210 on the screen
    SceneObject& content = view.AddChild("content");
    // The content hangs from the upper edge of the view, so y = 0 shows its top and a larger y
    // scrolls down. With 2000 units in a view of 500, y ends at 1500.
    content.Place().SetAnchors({0, 1}, {1, 1});
    content.Place().SetPivot({0.5f, 1});
    content.Place().SetSizeDelta({0, 2000});
    content.Place().SetAnchoredPosition({0, 0});
    auto& area = view.Add<ScrollArea>();
    area.content = &content;
    const auto top = [&] { return content.Place().AnchoredPosition().y; };
    EXPECT_EQ(area.NormalizedPosition().y, 1);

    finger.Press({540, 800});
    finger.Move({540, 850});
    finger.Move({540, 900});
    finger.Move({540, 950});
    // The finger has gone 150 pixels but the list 100, as the first 50 do not move it.
    EXPECT_EQ(top(), 100);  // back at the start of the drag
    finger.Release({540, 950});
    // Four seconds are enough to come to rest, which the unchanged position after one more frame
    // confirms.
    for (int i = 0; i < 200; i++) Engine::Frame(0.02f);
    const float coasted = top();
    EXPECT_GT(coasted, 150);
    Engine::Frame(0.02f);
    EXPECT_EQ(top(), coasted);

    area.SetNormalizedPosition({0, 1});
    finger.Press({540, 1100});
    finger.Move({540, 1000});
    // The finger is now 300 pixels below where it pressed, and the list follows by less than 200.
    finger.Move({540, 800});
    EXPECT_LT(top(), -20);  // beyond the end, but slowed down
    EXPECT_GT(top(), -200);
    finger.Release({540, 800});
    for (int i = 0; i < 100; i++) Engine::Frame(0.02f);
    EXPECT_NEAR(top(), 0, 0.01f);

    // Two steps of the wheel scroll by 480, so one step is 240.
    Input::Feed({.kind = Kind::Wheel, .point = {540, 900}, .wheel = {0, -2}});
    Engine::Frame(0.02f);
    EXPECT_NEAR(top(), 480, 0.01f);
    area.SetNormalizedPosition({0, 0});
    EXPECT_EQ(top(), 1500);
}

TEST_F(ControlTest, AShortRowStaysWhereReadingBegins) {
    SceneObject& view = Make(canvas, {400, 100});
    SceneObject& content = Make(view, {150, 100});
    auto& area = view.Add<ScrollArea>();
    area.content = &content;
    area.horizontal = true, area.vertical = false;
    // The view has 400 - 150 = 250 units to spare. The row rests against the left or right edge,
    // half of that from the middle.
    for (const auto& [language, middle] : {std::pair("en", -125.0f), std::pair("ar", 125.0f)}) {
        Fonts::SetLanguage(language);
        for (int i = 0; i < 200; i++) Engine::Frame(0.02f);
        EXPECT_NEAR(content.Place().AnchoredPosition().x, middle, 0.5f) << language;
    }
    Fonts::SetLanguage("en");
}

TEST_F(ControlTest, AButtonIsSilentWhileItOrItsPageIsClosed) {
    auto& button = Make(canvas, {200, 200}).Add<PlainButton>();
    auto& page = canvas.Add<CanvasGroup>();
    int clicks = 0;
    const Subscription counting = button.onClick.Connect([&] { clicks++; });
    const auto clicksOfATap = [&] {
        clicks = 0;
        finger.Tap({540, 960});
        return clicks;
    };
    EXPECT_EQ(clicksOfATap(), 1);
    page.interactable = false;
    EXPECT_EQ(clicksOfATap(), 0);
    page.interactable = true;
    // The page is open again, so the button's own setting is what stops the click.
    button.SetInteractable(false);
    EXPECT_EQ(clicksOfATap(), 0);
    EXPECT_EQ(button.GetState(), Selectable::State::Disabled);
}

TEST_F(ControlTest, OneToggleOfAGroupIsOn) {
    auto& group = canvas.Add<ToggleGroup>();
    SceneObject &left = Make(canvas, {200, 200}), &right = Make(canvas, {200, 200});
    // The toggles span x = 240 to 440 and 640 to 840 on the screen, so a tap at 740 meets the
    // right one.
    left.Place().SetAnchoredPosition({-200, 0});
    right.Place().SetAnchoredPosition({200, 0});
    Toggle &a = left.Add<Toggle>(), &b = right.Add<Toggle>();
    a.group = b.group = &group;
    a.SetOn(true);
    finger.Tap({740, 960});
    EXPECT_FALSE(a.IsOn());
    EXPECT_TRUE(b.IsOn());
    // Tapping the toggle that is on leaves it on until the group allows none.
    finger.Tap({740, 960});
    EXPECT_TRUE(b.IsOn());
    group.allowNone = true;
    finger.Tap({740, 960});
    EXPECT_FALSE(b.IsOn());
}

TEST_F(ControlTest, ASliderFollowsTheFinger) {
    auto& slider = Make(canvas, {400, 50}).Add<Slider>();  // from x = 340 to 740
    slider.SetRange(0, 10);
    slider.wholeNumbers = true;
    finger.Press({540, 960});
    EXPECT_EQ(slider.Value(), 5);
    // (655 - 340) / 400 of the range is 7.875, which rounds to 8.
    finger.Move({655, 960});
    EXPECT_EQ(slider.Value(), 8);
    // A held finger keeps control outside the slider, and the value stops at the end of the range.
    finger.Move({1000, 1500});
    EXPECT_EQ(slider.Value(), 10);
}

}  // namespace
}  // namespace Corvane
