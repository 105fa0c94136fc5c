/*
 * Exercises small runtime pieces with the engine running: a view that counts its draws, two
 * scripts that move and turn an object, and the records and overlay of LayeredDesign. The view
 * fixture opens its view and runs a frame in its constructor, so a test body starts with a view
 * that is open and drawn. Objects are added to the persistent scene, which outlives a test, so
 * Engine::Reset has to clean up, either in the fixture's destructor or at the end of a test body.
 */
#include <gtest/gtest.h>

#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "LayeredDesign/ColorOverlay.h"
#include "LayeredDesign/PSDocument.h"
#include "Tovrenn.Runtime/core/SceneScripts.h"
#include "Tovrenn.Runtime/ui/OnGUIView.h"
#include "base/Json.h"
#include "tests/Finger.h"

namespace Korrund {
namespace {

class MineView : public OnGUIView {
public:
    int drawn = 0;

protected:
    void DrawContent() override { drawn++; }
};

class DeveloperViews : public testing::Test {
protected:
    DeveloperViews() {
        Screen::SetSize(1080, 1920);
        object.SetActive(false);
        view.Open([this] { closed++; });
        Engine::Frame(0);
    }
    ~DeveloperViews() override { Engine::Reset(); }

    SceneObject& object = Scenes::Persistent().AddObject("Mine");
    MineView& view = object.Add<MineView>();
    int closed = 0;
};

TEST_F(DeveloperViews, CloseLikeAnyOther) {
    EXPECT_GT(view.drawn, 0);
    EXPECT_TRUE(view.ForceClose());
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(view.IsOpened());
    EXPECT_FALSE(view.ForceClose());
    EXPECT_EQ(closed, 1);

    view.Open([this] { closed++; });
    view.Block();
    // Back has no effect while the view is blocked and closes it once it is unblocked, which
    // brings closed from 1 to 2.
    view.Back();
    EXPECT_TRUE(view.IsOpened());
    view.Unblock(false);
    view.Back();
    EXPECT_EQ(closed, 2);

    view.Open([this] { closed++; });
    // Destroying the object of an open view counts as closing it, so whoever opened the view still
    // gets the callback.
    object.Destroy();
    Engine::Frame(0);
    EXPECT_EQ(closed, 3);
}

TEST_F(DeveloperViews, TheirButtonsRestWhileTheyAreBlocked) {
    const Finger finger;
    // Depends on the 1080 by 1920 screen that the fixture sets.
    const Vec2 closeButton{40, 1920 - 80};
    view.Block();
    finger.Tap(closeButton);
    Engine::Frame(0);
    EXPECT_TRUE(view.IsOpened());
    view.Unblock(true);
    view.Hide();
    const int drawn = view.drawn;
    finger.Tap(closeButton);
    EXPECT_EQ(view.drawn, drawn);
    view.Show();
    Engine::Frame(0);
    finger.Tap(closeButton);
    Engine::Frame(0);
    EXPECT_EQ(closed, 1);
}

TEST(SceneScripts, MoveAndTurnByTheClock) {
    SceneObject& object = Scenes::Persistent().AddObject("leaf");
    object.Place().SetPosition({1, 1, 5});
    object.Add<MoveItem>().speed = {2, -4};
    object.Add<Rotate>().rotationSpeed = {0, 0, 90};
    // Two half-second frames make one second, so x goes from 1 to 3, y from 1 to -3 and the angle
    // from 0 to 90. The depth of 5 isn't kept: the expected z is 0.
    for (int i = 0; i < 2; i++) Engine::Frame(0.5f);
    EXPECT_EQ(object.Place().Position(), (Vec3{3, -3, 0}));
    EXPECT_NEAR(object.Place().LocalRotation().Angles().z, 90, 0.01f);
    Engine::Reset();
}

TEST(LayeredDesign, KeepsItsRecordsAndPaintsOverPictures) {
    PSDocument document;
    document.layers.emplace_back().textData.emplace().textShape.emplace_back().char_ = "point";
    const std::string json = ToJson(document);
    // An id that was not set is written as the largest 32-bit signed integer, and missing
    // transform data as null.
    EXPECT_NE(json.find(R"("id":2147483647,"transformData":null)"), std::string::npos);
    EXPECT_NE(json.find(R"([{"char":"point")"), std::string::npos);
    EXPECT_EQ(ToJson(FromJson<PSDocument>(json)), json);

    ColorOverlay& overlay = Scenes::Persistent().AddObject("highlight").Add<ColorOverlay>();
    WideVertex vertex{};
    overlay.ModifyMesh({&vertex, 1});
    EXPECT_EQ(vertex.color, 0x80000000u);  // half-transparent black
    // The component 2 lies above the range and ends as ff, just like 1.
    overlay.SetEffectColor({1, 0, 2, 1});
    overlay.ModifyMesh({&vertex, 1});
    EXPECT_EQ(vertex.color, 0xffff00ffu);
    Engine::Reset();
}

}  // namespace
}  // namespace Korrund
