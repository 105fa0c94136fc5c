/*
 * Checks where the playing field lies on the screen and how the camera fits, zooms and follows.
 * The first four tests call Open(), which loads a scene and hands back its camera, then let time
 * pass with Run() or Engine::Frame(). They read the outcome through CornerOfCell(), which maps a
 * grid cell to the screen, and Zoom(), which compares the current view with the one at rest. The
 * last two tests need no scene file: one follows a line drawn for an entity, the other checks
 * rounding.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/rendering/shadows/Shadows.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"
#include "Tovrenn.Match/arena/field/SceneComponents.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

// Static data, the scene folder and the scene builder are global, so the constructor sets them
// before a test can load a scene. The destructor resets the engine, the system, the static data
// and the screen size, since a test that resizes the screen would otherwise change the next one.
class Field : public testing::Test {
protected:
    Field() {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
        StaticDataManager::InitFromFile(2);
        SceneFiles::SetFolder(Places::Content());
        Scenes::SetBuilder(SceneFiles::Build);
    }
    ~Field() override {
        Engine::Reset();
        System::Reset();
        StaticDataManager::Reset();
        Screen::SetSize(1080, 1920);
    }

    // The screen gets its size before the load, so the camera finds it on its first frame. That
    // frame has length zero: the scene starts, but no time passes. Don't keep the returned
    // reference across another Open(), which replaces the scene.
    static GameCamera& Open(const char* meadow, int width = 1080, int height = 1920) {
        Screen::SetSize(width, height);
        Scenes::Load(meadow, LoadMode::Replace);
        Engine::Frame(0);
        return *GameCamera::Instance();
    }
    // Runs a frame as long as any time is left, so the length is rounded up: Run(0.05f) makes
    // three frames of 0.02.
    static void Run(float seconds) {
        for (; seconds > 0; seconds -= 0.02f) Engine::Frame(0.02f);
    }
    // Position of a cell, counted from the upper left corner of the screen.
    static Vec3 CornerOfCell(int row, int col) {
        const Vec3 corner = MatchSceneGridDesc::WorldGrid()->GetPosition(row, col, GridAlignment::BottomLeft);
        return GameCamera::Instance()->WorldToScreenMatrix().Point(corner);
    }
    // Half the height the camera shows now, divided by the half height it has at rest. Above 1 it
    // shows more of the field: 1.2 means 20% more.
    static float Zoom() {
        return GameCamera::Instance()->GetCam().halfHeight / GameCamera::Instance()->GetOrthographicSize();
    }
    static SpriteRenderer& Floor() { return *Scenes::FindComponent<ShadowReceiver>()->Object().Get<SpriteRenderer>(); }
};

TEST_F(Field, LiesWhereItsPictureShowsItWithTheMarksOfItsMap) {
    for (const char* meadow : {"moonpool", "heather"}) {
        Open(meadow);
        // Row 32 and column 18 give the far corner of the field. Column 18 lies at 45 + 55 * 18 =
        // 1035, which leaves the same 45 pixels on the right of a 1080 wide screen as on the left,
        // and row 32 at 1458 - 40 * 32 = 178.
        for (const int row : {0, 32})
            for (const int col : {0, 18}) {
                EXPECT_NEAR(CornerOfCell(row, col).x, 45 + 55 * col, 2);
                EXPECT_NEAR(CornerOfCell(row, col).y, 1458 - 40 * row, 2);
            }
        const auto opened =
            MatchSceneDesc::Find<MatchSceneAreaDesc>([](auto& one) { return one.areaType == AreaType::TeamA1; });
        EXPECT_EQ(opened->Area()->GetRect(), (Rect{0, 15, 9, 8}));
        EXPECT_NEAR(opened->Area()->Bounds().center.x, 4.5f, 1e-3f);  // on the left, like the tower that opens it
        EXPECT_EQ(MatchSceneSpawnDesc::Find(SpawnPointType::TeamB0)->Object().Place().Position(), (Vec3{0, 0, 12.5f}));
    }
}

TEST_F(Field, FitsEveryScreenWhichNeverSeesTheEdgeOfTheFloor) {
    // Covers the usual shape, a taller and a wider one, each with the normal and the spectator
    // settings.
    for (const auto& [width, height] : {std::pair{1080, 1920}, {1080, 2520}, {1440, 1920}})
        for (const GameCameraSettings& settings : {GameCameraSettings(), GameCameraSettings::Spectate()}) {
            GameCamera& camera = Open("moonpool", width, height);
            camera.ConfigureCamera(settings);
            const Vec2 screen = camera.GetCam().Size();
            const Vec3 field = CornerOfCell(0, 18) - CornerOfCell(32, 0);
            // The first value is the width of 18.5 columns relative to 95% of the screen, the
            // second the height of the field relative to the share the settings grant it. The
            // larger one must be 1, so the field fills one limit exactly and stays within the
            // other.
            EXPECT_NEAR(
                std::max(field.x * 18.5f / 18 / screen.x / 0.95f, field.y / screen.y / settings.gridViewPortHeight), 1,
                1e-3f);

            // The intro starts at its widest view, which is where the edge of the floor would show
            // first. The frame of length zero applies that view without letting the zoom run on.
            camera.PlayIntro();
            Engine::Frame(0);
            EXPECT_NEAR(Zoom(), 1.2f, 1e-3f);
            const Matrix toScreen = camera.GetCam().WorldToScreen() * Floor().ToWorld();
            const Rect floor = Floor().Area();
            const Vec3 low = toScreen.Point({floor.x, floor.y, 0}),
                       high = toScreen.Point({floor.Right(), floor.Top(), 0});
            EXPECT_TRUE(low.x < 0 && low.y < 0 && high.x > screen.x && high.y > screen.y) << width << "x" << height;
        }
}

TEST_F(Field, TheCameraZoomsOnceAndNoFurtherThanTheBackdropReaches) {
    GameCamera& camera = Open("moonpool");
    // Makes the floor just 1.1 times as wide as the 18.5 / 0.95 units of the width limit, so the
    // usual intro zoom of 1.2 would show its edge. ConfigureCamera() comes after the change, and
    // the zoom must then stop at 1.1.
    Floor().SetSize({18.5f / 0.95f * 1.1f, 96});
    camera.ConfigureCamera({});
    const Vec3 atRest = CornerOfCell(0, 0);
    camera.PlayIntro();
    Run(0.04f);
    EXPECT_NEAR(Zoom(), 1.1f, 1e-3f);
    // The position must match exactly although the zoom is 1.1 at this moment:
    // WorldToScreenMatrix() describes the camera at rest and leaves the zoom out.
    EXPECT_EQ(CornerOfCell(0, 0), atRest);
    Run(2);
    camera.PlayIntro();
    Run(0.1f);
    // A second intro has no effect. If it played again, the zoom would still be above 1 so soon
    // after the start.
    EXPECT_FLOAT_EQ(Zoom(), 1);
    camera.PlayOutro();
    Run(3);
    EXPECT_NEAR(Zoom(), 1.1f, 1e-3f);
}

TEST_F(Field, TheCameraFollowsItsTargetAndTheSizeOfTheScreen) {
    System::SetStartDeviceTime();
    GameCamera& camera = Open("moonpool");
    // The size changes after the scene has loaded, so the camera and its shadow map have to notice
    // it by themselves. At 540 pixels the width limit gives 540 * 0.95 / 18.5 = 27.7 per column,
    // and 18 columns leave about 20 on each side, which is within 3 of the expected 22.5.
    Screen::SetSize(540, 1260);
    Run(1);
    EXPECT_NEAR(CornerOfCell(0, 0).x, 45 / 2.0f, 3);
    EXPECT_EQ(camera.Object().Get<ShadowCaster>()->GetShadowMap()->Size(), (Vec2{540, 1260}));

    const Vec3 before = CornerOfCell(0, 0);
    SceneObject& target = MatchSceneSpawnDesc::Find(SpawnPointType::TeamB1)->Object();
    camera.cameraTarget = &target;
    // With x locked only z may follow the target. It is the parent of the camera that travels,
    // hence the check on its place below.
    camera.lockXPosition = true;
    Run(10);
    EXPECT_TRUE(GameCamera::HasMoved());
    EXPECT_NEAR(camera.Object().Parent()->Place().Position().z, target.Place().Position().z, 0.01f);
    EXPECT_NEAR(CornerOfCell(0, 0).x, before.x, 0.01f);
    EXPECT_LT(CornerOfCell(0, 0).y, before.y - 100);
}

TEST_F(Field, AHerosPathEndsWithItsMatch) {
    auto& path = Scenes::Persistent().AddObject("order").Add<TitanPathRenderer>();
    // The object is off while the line is added, so that the path becomes active again with its
    // line already in place.
    path.Object().SetActive(false);
    auto& line = path.Object().Add<LineRenderer>();
    path.Object().SetActive(true);
    {
        FakeMatch match(true, false, false, false);
        path.SetEntity(match.CreateAndSpawnEntity("johnbow", {2, 3}, 0, 0, match.Side(false)));
        Engine::Frame(0.05f);
        EXPECT_FALSE(line.IsHidden());
        // The map position {2, 3} becomes x and z of the world, with y as the height. The texture
        // has moved back by one unit per second: 0.05 after one frame of 0.05.
        EXPECT_EQ(line.Points()[0], (Vec3{2, 0, 3}));
        EXPECT_FLOAT_EQ(line.TextureOffset(), -0.05f);
    }
    // The path lives in the persistent scene and outlasts the match, which ended with the block
    // above. One more frame must be enough for it to hide the line.
    Engine::Frame(0.05f);
    EXPECT_TRUE(line.IsHidden());
}

TEST(MatchSceneDesc, RoundsHalvesAwayFromZero) {
    // Rounding halves to even would turn 2.5 into 2. With a step of 0.5, 2.4 is 4.8 steps and
    // becomes 5 steps, or 2.5, while 2.2 is 4.4 steps and becomes 2.
    for (const auto& [value, step, rounded] :
         {std::tuple{2.5f, 1.0f, 3.0f}, {-2.5f, 1, -3}, {2.4f, 0.5f, 2.5f}, {2.2f, 0.5f, 2}})
        EXPECT_FLOAT_EQ(MatchSceneDesc::RoundBy(value, step), rounded);
}

}  // namespace
}  // namespace Korrund
