/*
 * Checks that taps on a text reach the nearest link, that a text without links doesn't catch
 * pointers, and that text typed by users shows its tags literally. A simulated finger taps screen
 * positions worked out from the label's laid-out link areas, and the ids of the clicked links are
 * collected in a string.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Corvane.Runtime/ui/widgets/UserInputText.h"
#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "tests/Finger.h"

namespace Corvane {
namespace {

class ClickableTextTest : public testing::Test {
protected:
    ClickableTextTest() {
        Screen::SetSize(1080, 1920);
        // This minimum is shared by all raycast targets, so the destructor sets it back to 0 for
        // later tests.
        RaycastTarget::SetMinSize(20);
        SceneObject& canvas = Scenes::Persistent().AddObject("canvas");
        canvas.Add<Canvas>();
        SceneObject& object = canvas.AddChild("rules");
        object.Place().SetSize({800, 200});
        // Link areas are measured from this position. Middle adds the same 540 and 960, so the two
        // have to change together.
        object.Place().SetPosition({540, 960, 0});
        label = &object.Add<Label>();
        label->SetText("Read <link=rules>the rules</link> or <link=chat>ask</link>");
        text = &object.Add<ClickableText>();
        clicks = text->onClick.Connect([this](Vec3, const std::string& id) { clicked += id + " "; });
    }
    ~ClickableTextTest() override {
        RaycastTarget::SetMinSize(0);
        Engine::Reset();
    }
    // The middle of a link, measured from the lower left corner of the screen.
    Vec2 Middle(std::size_t link) const { return label->Picture().links[link].areas[0].Center() + Vec2{540, 960}; }

    Label* label;
    ClickableText* text;
    Subscription clicks;
    Finger finger;
    std::string clicked;
};

TEST_F(ClickableTextTest, ATapOpensTheNearestLink) {
    finger.Tap(Middle(0));
    finger.Tap(Middle(1));
    const Rect last = label->Picture().links[1].areas[0];
    text->maxClickDistance = 10;
    // Lands 9 units left of the link's edge, within the allowed distance of 10, and still counts
    // as "chat". The next tap is much farther from either link and adds nothing.
    finger.Tap(Middle(1) - Vec2{last.width / 2 + 9, 0});
    finger.Tap({150, 960});  // taps the word "Read"
    EXPECT_EQ(clicked, "rules chat chat ");
}

TEST_F(ClickableTextTest, ATextWithoutLinksLetsPointersPass) {
    EXPECT_EQ(Pointers::FindHit(Middle(0)).object.Get(), &text->Object());
    label->SetText("Nothing to see");
    // The object still lies under this point, but without links it no longer counts as a hit.
    EXPECT_EQ(Pointers::FindHit({540, 960}).object.Get(), nullptr);
}

TEST(UserInputText, ShowsTagsAsTheyStand) {
    auto& text = Scenes::Persistent().AddObject("name").Add<UserInputText>();
    text.SetText("<size=400%>Mira");
    EXPECT_EQ(text.ShownText(), "<size=400%>Mira");
    // There is no fixture here to clear the persistent scene, so the test does it itself.
    Engine::Reset();
}

}  // namespace
}  // namespace Corvane
