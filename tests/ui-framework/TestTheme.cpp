/*
 * Builds templates from the content folder onto a canvas and checks how they look while they are
 * used. Add places a template in the middle of the screen, touches come from a simulated finger,
 * and Pass runs frames so that animations can advance before the next check. The content folder
 * must be set before a template is built.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/ui/theme/Gauge.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Engine.h"
#include "Engine/Input/Selectable.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Engine/Text/Label.h"
#include "base/Files.h"
#include "tests/Finger.h"

namespace Corvane {
namespace {

// The game's own templates, tested with touches.
class ThemeTest : public testing::Test {
protected:
    ThemeTest() {
        Screen::SetSize(1080, 1920);
        SceneFiles::SetFolder(ProgramFolder() / "content");
        canvas.Add<Canvas>();
    }
    ~ThemeTest() override {
        Engine::Reset();
        SceneFiles::SetFolder({});  // removes the animations, which other tests' views don't use
    }

    SceneObject& Add(std::string_view name, Vec2 size = {400, 124}) {
        // Centred on a 1080x1920 screen, the object lies around {540, 960}, the point that the
        // button test presses.
        SceneObject& object = SceneFiles::BuildTemplate(name, canvas);
        object.Place().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        object.Place().SetSize(size);
        object.Place().SetAnchoredPosition({});
        Engine::Frame(0.02f);
        return object;
    }
    static void Pass(float seconds) {
        // A remainder still takes a whole frame, so at least the given time passes.
        for (; seconds > 0; seconds -= 0.02f) Engine::Frame(0.02f);
    }
    SceneObject& canvas = Scenes::Persistent().AddObject("canvas");
    Finger finger;
};

TEST_F(ThemeTest, AButtonGoesDownAndIsGreyWhenOff) {
    SceneObject& button = Add("TextButton");
    const Panel& plate = *button.FindBelow("plate")->Get<Panel>();
    // A copy, because the plate itself changes while the button is pressed.
    const Plate ready = plate.GetPlate();
    finger.Press({540, 960});
    Pass(0.1f);
    EXPECT_EQ(plate.GetPlate().lip, ready.lip - Theme::PressDepth(ready));
    // The plate loses as much height as its lip does.
    EXPECT_EQ(plate.Area().height, 124 - Theme::PressDepth(ready));
    finger.Release({540, 960});
    Pass(0.3f);
    EXPECT_EQ(plate.GetPlate(), ready);
    button.Get<Selectable>()->SetInteractable(false);
    EXPECT_EQ(plate.GetPlate().top, Theme::FindPlate("button.off").top);
}

TEST_F(ThemeTest, TheMarkSlidesToWhatIsChosen) {
    SceneObject& segments = Add("Segments", {900, 100});
    SceneObject& mark = *segments.FindBelow("mark");
    SceneObject* choices[] = {&SceneFiles::BuildTemplate("Segment", segments),
                              &SceneFiles::BuildTemplate("Segment", segments)};
    choices[0]->Get<Toggle>()->SetOn(true);
    Pass(0.1f);
    EXPECT_EQ(mark.Parent(), choices[0]);
    // The segments span x from 90 to 990, so 760 lies in the right half, on the second choice.
    finger.Press({760, 960});
    finger.Release({760, 960});
    EXPECT_EQ(mark.Parent(), choices[1]);
    // The mark belongs to the new choice at once; its negative shift keeps it further left at
    // first and then runs to 0.
    EXPECT_LT(mark.Place().Shift().x, 0);  // still moving
    Pass(0.3f);
    EXPECT_EQ(mark.Place().Shift().x, 0);
    EXPECT_FALSE(choices[0]->Get<Toggle>()->IsOn());
    EXPECT_EQ(choices[1]->GetInChildren<Label>()->Style().top, TextStyle::Find("segment.on").top);
}

TEST_F(ThemeTest, ABarIsNeverShorterThanHigh) {
    Gauge& bar = *Add("Bar", {400, 40}).Get<Gauge>();
    EXPECT_FALSE(bar.fill->IsActive());
    bar.SetValue(0.01f);
    EXPECT_TRUE(bar.fill->IsActive());
    // One percent of 400 would be 4, so the fill is widened to the bar's height of 40; half gives
    // the plain 200.
    EXPECT_EQ(bar.fill->Area().width, 40);
    bar.SetValue(0.5f);
    EXPECT_EQ(bar.fill->Area().width, 200);
}

}  // namespace
}  // namespace Corvane
