/*
 * Checks the scenery components through the data they produce: vertices, colours and indices of
 * lines, mesh animations and baked trees, directions of flow maps, and rendered pixels for
 * shadows. Tests add components to fresh objects, let them build either by a direct call or by
 * running an engine frame, and read the mesh back from the object's MeshRenderer. Engine::Reset
 * clears the shared scene after each test.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "Corvane.Runtime/rendering/flow/FlowMap.h"
#include "Corvane.Runtime/rendering/meshes/MatrixAnimatedMesh.h"
#include "Corvane.Runtime/rendering/meshes/SimpleLineRenderer.h"
#include "Corvane.Runtime/rendering/shadows/Shadows.h"
#include "Corvane.Runtime/rendering/trees/Trees.h"
#include "Corvane.Runtime/rendering/trees/WindController.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

class SceneryTest : public testing::Test {
protected:
    ~SceneryTest() override { Engine::Reset(); }

    // The position is set before the component is added, so the component finds its object already
    // in place.
    template <class T>
    static T& Add(Vec3 at = {}, SceneObject* under = nullptr) {
        SceneObject& object = under ? under->AddChild("part") : Scenes::Persistent().AddObject("thing");
        object.Place().SetLocalPosition(at);
        return object.Add<T>();
    }
    static const Mesh& MeshOf(const Component& component) { return *component.Object().Get<MeshRenderer>()->GetMesh(); }
    // The size is given in units and stored in pixels, hence the factor.
    static SpritePtr White(Vec2 size, Vec2 pivot) {
        auto sprite = std::make_shared<Sprite>();
        sprite->texture = MakeTexture({1, 1, {255, 255, 255, 255}});
        sprite->size = size * sprite->pixelsPerUnit;
        sprite->pivot = pivot;
        return sprite;
    }
};

TEST_F(SceneryTest, ALineIsARibbonWithJointsOverItsShadow) {
    auto& line = Add<SimpleLineRenderer>();
    line.positions = {{0, 0, 0}, {4, 0, 0}, {4, 0, 3}};
    line.textureTile = true;
    line.CreateMesh();
    // The closed line has three sides and three joints, each a quad of 6 indices. The last joint
    // returns to vertex 0, and the tiled texture has run along 4 + 3 + 5 = 12 units.
    EXPECT_EQ(MeshOf(line).triangles.size(), 36u);
    EXPECT_EQ(MeshOf(line).triangles.back(), 0);
    EXPECT_EQ(MeshOf(line).uv.back(), (Vec2{12, 1}));

    line.loop = false;
    line.shadow = true;
    line.shadowOffset = {0, -1, 0};
    line.color = {1, 0.4f, 0.2f, 1};
    line.CreateMesh();
    const Mesh& mesh = MeshOf(line);
    // Two open segments of 4 vertices make 8, doubled by the shadow. With one joint each copy has
    // 18 indices, so index 18 is the first of the line itself. The shadow comes first and is
    // therefore drawn below.
    ASSERT_EQ(mesh.vertices.size(), 16u);
    EXPECT_EQ(mesh.triangles.size(), 36u);
    EXPECT_EQ(mesh.triangles[18], 8);
    // The ribbon reaches half a unit to each side and starts half a unit after its point. The
    // shadow is moved down by 1 and has half the line's colour at full alpha.
    EXPECT_EQ(mesh.vertices[0], (Vec3{0.5f, -1, -0.5f}));
    EXPECT_EQ(mesh.vertices[11], (Vec3{3.5f, 0, 0.5f}));
    EXPECT_EQ(mesh.colors[0], (Color{0.5f, 0.2f, 0.1f, 1}));
    EXPECT_EQ(mesh.colors[8], line.color);
}

TEST_F(SceneryTest, AMeshAnimationTakesOneFrameAtATimeAndStaysOnItsLast) {
    auto animation = std::make_shared<MatrixMeshAnimation>();
    animation->fps = 2;
    animation->initMesh.vertices.resize(4);
    for (const float x : {0.0f, 1.0f, 2.0f}) animation->frames.push_back({{Matrix{.origin = {x, 0, 1}}}, {Color()}});
    auto& player = Add<MatrixAnimatedMesh>();
    player.zScale = 3;
    player.SetOffset({10, 0});
    player.SetMatrixAnimation(animation);
    // Three frames at 2 per second have two steps between them, so the duration is 1 and not 1.5.
    EXPECT_EQ(player.GetDuration(), 1);
    for (int i = 0; i < 20; i++) Engine::Frame(0.1f);
    EXPECT_FALSE(player.IsPlaying());
    // The last frame's origin {2, 0, 1} gets the offset 10 in x and the factor 3 in z.
    EXPECT_EQ(MeshOf(player).vertices[3], (Vec3{12, 0, 3}));
    player.PlayLoop();
    // In a loop the last frame has its full half second too, so a round takes 1.5 seconds. After
    // 2.1 seconds the second round is at 0.6, which is frame 1. Stopping at 2.0 would land on a
    // frame change, where rounding decides.
    for (int i = 0; i < 21; i++) Engine::Frame(0.1f);
    EXPECT_EQ(player.FrameIndex(), 1);
}

TEST_F(SceneryTest, ShadowsFallOnTheFloorOnceAndShrinkWithHeight) {
    if (!Window::IsOpen()) Window::Open({.width = 200, .height = 100, .headless = true});
    Screen::SetSize(200, 100);
    const Rotation down = Rotation::FromAngles({90, 0, 0});
    auto& camera = Add<Camera>({0, 50, 0});  // one unit is 10 pixels
    camera.Object().Place().SetLocalRotation(down);
    camera.Object().Add<ShadowCaster>();
    // The floor shows white minus the shadow, so a pixel's brightness tells the shadow's strength
    // directly.
    RegisterWorldShader("Floor", {"uniform sampler2D _ShadowTex; uniform vec4 _Color;"
                                  "void main() { pixel = 1.0 - texture(_ShadowTex, screen).r * _Color; }"});
    const auto lay = [&](Vec3 at, Vec2 size) -> SpriteRenderer& {
        auto& renderer = Add<SpriteRenderer>(at);
        renderer.SetSprite(White(size, {0.5f, 0.5f}));
        renderer.Object().Place().SetLocalRotation(down);
        return renderer;
    };
    SpriteRenderer& floor = lay({}, {20, 10});
    floor.SetMaterial(Material::Shared("Floor"));
    floor.Object().Add<ShadowReceiver>();
    Ref<SceneObject> last;
    // The first two shadows cover pixels 30 to 70 and 40 to 80. Pixel 55 lies in both and must be
    // no darker than 35. The third caster hangs 10 units high.
    for (const Vec3 at : {Vec3{-5, 0, 0}, Vec3{-4, 0, 0}, Vec3{5, 10, 0}}) {
        SpriteRenderer& caster = lay(at, {4, 4});
        // The casters themselves stay invisible, so the pixels read are the floor's.
        caster.SetOnlyShadow(true);
        last = &caster.Object().Add<ShadowRenderer>().Object();
    }
    // Reads the red byte of a pixel in the middle row of the 200 pixel wide picture.
    const auto lightAt = [](std::size_t x) { return Drawing::Capture()->Read()[(50 * 200 + x) * 4]; };
    Engine::Frame(0);
    for (const std::size_t x : {35u, 55u, 150u}) EXPECT_NEAR(lightAt(x), 128, 2) << x;
    EXPECT_EQ(lightAt(160), 255);
    // Pixel 160 is one unit from the caster's middle. The shrunken shadow missed it, but on the
    // floor the full width of 4 units covers it.
    last->Place().SetLocalPosition({5, 0, 0});
    Engine::Frame(0);
    EXPECT_NEAR(lightAt(160), 128, 2);
}

TEST_F(SceneryTest, GustsTravelThroughBakedTrees) {
    // The result is the distance to the next multiple of the second argument: from -0.7 to -0.5 is
    // 0.2. The third argument is where counting starts again, so from 1.1 the next stop is 1.3 and
    // not 1.5.
    EXPECT_NEAR(AnimatedTree::GetNextModulo(-0.7f, 0.5f, 10), 0.2f, 1e-6f);
    EXPECT_NEAR(AnimatedTree::GetNextModulo(1.1f, 0.5f, 1.3f), 0.2f, 1e-6f);
    auto& wind = Add<WindController>();
    wind.windSpeed = 2;
    EXPECT_EQ(WindController::GetEffectAtTime(3), 1);
    wind.noiseParam = {1, 0.5f};

    auto& wood = Add<TreeController>();
    const SpritePtr sprite = White({1.2f, 1}, {0, 0});
    // At a wind speed of 2 a gust needs the time π for this distance, half of a period of 2π.
    const float later = 2 * std::numbers::pi_v<float>;
    for (const float z : {0.0f, later}) Add<AnimatedTree>({0, 0, z}, &wood.Object()).sprite = sprite;
    Engine::Frame(0);
    const Mesh& mesh = MeshOf(wood);
    // Each tree becomes six quads, so the second tree starts at vertex 24. Vertices 22 and 46 are
    // the same top right corner in either tree, and 24 is at the foot, which does not sway.
    ASSERT_EQ(mesh.vertices.size(), 2u * 6 * 4);
    EXPECT_FALSE(wood.Object().Child(0).IsActive());
    EXPECT_EQ(mesh.vertices[22], (Vec3{1.2f, 1, later}));  // the distant one first; its gust is half a period late
    EXPECT_NEAR(mesh.colors[22].a, 0, 1e-5f);
    EXPECT_EQ(mesh.colors[22].b, later);
    EXPECT_EQ(mesh.colors[24].a, 0);
    EXPECT_EQ(mesh.colors[46].a, 1);
    // Baking had hidden the single trees; clearing it must bring them back.
    wood.ClearBaking();
    EXPECT_TRUE(wood.Object().Child(0).IsActive());
}

TEST_F(SceneryTest, InfluencesTurnTheFlow) {
    auto& map = Add<FlowMap>();
    Add<FlowRadialInfluence>({}, &map.Object());
    Add<FlowRectInfluence>({3, 0, 0}, &map.Object());
    map.CollectInfluences();
    // The undisturbed flow is {1, 0}, and a full turn makes it {0, 1}. The radial influence is
    // still 1 - 0.25 / 1.5 at distance 1.25 and has ended at 1.5. The rectangle fades on its
    // positive z side only, so 0.75 gives a part and -0.75 nothing.
    const struct {
        Vec3 at;
        float turned;
    } cases[] = {{{0.5f, 0, 0}, 1},      {{1.25f, 0, 0}, 1 - 0.25f / 1.5f},
                 {{1.5f, 0, 0}, 0},      {{3, 0, -0.4f}, 1},
                 {{3, 0, 0.75f}, 0.75f}, {{3, 0, -0.75f}, 0}};
    for (const auto& [at, turned] : cases)
        EXPECT_LT((map.GetDirection(at) - Vec2{1 - turned, turned}).Length(), 1e-5f) << at.x << " " << at.z;

    const FlowField fields[] = {{.middle = {0.5f, 0.5f}, .size = {1, 1}},
                                {.middle = {1.5f, 1.5f}, .size = {1, 1}, .defaultDir = {0, -1}}};
    // Components from -1 to 1 are stored as 0 to 255, with 128 for zero. Rows run from the top
    // down, so the second field, {0, -1}, is the second pixel, and the first, {1, 0}, is the
    // third. Pixels outside the fields hold no direction.
    EXPECT_EQ(FlowImage(fields, 1).pixels, (std::vector<std::uint8_t>{128, 128, 255, 255, 128, 0, 255, 255, 255, 128,
                                                                      255, 255, 128, 128, 255, 255}));
}

}  // namespace
}  // namespace Corvane
