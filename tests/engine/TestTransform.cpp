#include <gtest/gtest.h>

#include "Engine/Engine.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

class TransformTest : public testing::Test {
protected:
    ~TransformTest() override { Engine::Reset(); }
    SceneObject& root = Scenes::Persistent().AddObject("root");
    SceneObject& child = root.AddChild("child");
};

void ExpectNear(Vec3 a, Vec3 b) {
    EXPECT_NEAR(a.x, b.x, 1e-3f);
    EXPECT_NEAR(a.y, b.y, 1e-3f);
    EXPECT_NEAR(a.z, b.z, 1e-3f);
}

TEST_F(TransformTest, PlacesFollowTheParent) {
    root.Place().SetLocalPosition({10, 0, 0});
    root.Place().SetLocalRotation(Rotation::FromAngles({0, 0, 90}));
    root.Place().SetLocalScale({2, 2, 2});
    child.Place().SetLocalPosition({1, 0, 0});
    ExpectNear(child.Place().Position(), {10, 2, 0});
    ExpectNear(child.Place().ToLocal({10, 4, 0}), {1, 0, 0});
    child.Place().SetPosition({0, 0, 0});
    ExpectNear(child.Place().Position(), {0, 0, 0});

    child.Place().SetLocalRotation(Rotation::FromAngles({20, 30, 40}));
    const Vec3 corner = child.Place().ToWorld({3, 4, 5});
    child.SetParentKeepingPlace(nullptr);
    ExpectNear(child.Place().ToWorld({3, 4, 5}), corner);
    ExpectNear(Rotation::FromAngles({20, 30, 40}).Angles(), {20, 30, 40});
}

class Watcher : public Component {
public:
    void RectChanged() { changes++; }
    int changes = 0;
};

TEST_F(TransformTest, RectanglesHangOnTheirAnchors) {
    root.Place().AddRect();
    root.Place().SetSizeDelta({1000, 2000});
    child.Place().SetAnchors({0, 0.5f}, {1, 0.5f});
    child.Place().SetOffsets({20, -50}, {-30, 50});
    Watcher& watcher = child.Add<Watcher>();
    EXPECT_EQ(child.Place().GetRect().Size(), (Vec2{950, 100}));
    ExpectNear(child.Place().Position(), {-5, 0, 0});

    root.Place().SetSizeDelta({500, 2000});
    EXPECT_EQ(child.Place().GetRect().Size(), (Vec2{450, 100}));
    EXPECT_EQ(watcher.changes, 1);
    root.Place().SetSizeDelta({500, 1000});
    EXPECT_EQ(watcher.changes, 1);

    root.Place().SetPivot({0, 0});
    ExpectNear(child.Place().Position(), {245, 500, 0});
    child.Place().SetLocalPosition({0, 0, 0});
    EXPECT_EQ(child.Place().AnchoredPosition(), (Vec2{-250, -500}));
    EXPECT_EQ(child.Place().OffsetMin(), (Vec2{-225, -550}));
    child.Place().Fill();
    EXPECT_EQ(child.Place().GetRect().Size(), (Vec2{500, 1000}));
}

}  // namespace
}  // namespace Corvane
