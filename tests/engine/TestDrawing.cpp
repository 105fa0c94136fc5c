/*
 * Draws small scenes in a headless window and checks the pixels and the cost of each frame. The
 * fixture sets up a canvas on which one unit is one pixel; tests add elements with Add or AddFill,
 * call Frame to draw and read its costs, and look at the result through PixelAt. Coordinates count
 * from the lower left corner. A derived fixture adds a tilted camera for figures and lines in the
 * world, and the last test checks pictures without drawing.
 */
#include <gtest/gtest.h>

#include "Engine/Camera.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/LineRenderer.h"
#include "Engine/Drawing/Mesh.h"
#include "Engine/Drawing/ParticleSystem.h"
#include "Engine/Drawing/RectMask.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

// Makes a square picture of one colour, four bytes per pixel in the order red, green, blue, alpha.
// The parts must lie between 0 and 1; fractions are cut off, so 0.25 becomes 63.
Picture PlainPicture(int side, Color color) {
    Picture picture{side, side, {}};
    for (int i = 0; i < side * side; i++)
        for (const float part : {color.r, color.g, color.b, color.a})
            picture.pixels.push_back(static_cast<std::uint8_t>(part * 255));
    return picture;
}

// A screen of 200 × 100 pixels on which one unit is one pixel.
class DrawingTest : public testing::Test {
protected:
    DrawingTest() {
        // The window stays open from one test to the next and is opened again only after something
        // has closed it.
        if (!Window::IsOpen()) Window::Open({.width = 200, .height = 100, .headless = true});
        Screen::SetSize(200, 100);  // the whole screen instead of the column used in a wide window
        canvas.FitToScreen();
    }
    // Draws once more after the reset, when the objects of this test are gone, since the screen
    // otherwise keeps its picture from frame to frame.
    ~DrawingTest() override {
        Engine::Reset();
        Engine::Frame(0);
    }

    // Places a new element by its distance from the lower left corner of its parent, which is the
    // canvas unless another is given. Both anchors lie in that corner, so the offsets are simply
    // the corners of the area.
    template <class T>
    T& Add(const Rect& area, SceneObject* under = nullptr) {
        SceneObject& object = (under ? *under : canvas.Object()).AddChild("element");
        object.Place().SetAnchors({0, 0}, {0, 0});
        object.Place().SetOffsets({area.x, area.y}, {area.Right(), area.Top()});
        return object.Add<T>();
    }
    Image& AddFill(const Rect& area, Color color, SceneObject* under = nullptr) {
        Image& image = Add<Image>(area, under);
        image.SetColor(color);
        return image;
    }
    static Drawing::Costs Frame() {
        Engine::Frame(0.01f);
        return Drawing::LastFrame();
    }
    // Rows are stored from the top while y counts from the bottom, so on a screen 100 pixels high
    // y = 20 is row 79. The default argument is evaluated on each call, so every call without a
    // texture captures the screen afresh.
    static Color PixelAt(int x, int y, const TexturePtr& texture = Drawing::Capture()) {
        const std::vector<std::uint8_t> pixels = texture->Read();
        const auto at = static_cast<std::size_t>((texture->Height() - 1 - y) * texture->Width() + x) * 4;
        const auto part = [&](std::size_t i) { return static_cast<float>(pixels[at + i]) / 255; };
        return {part(0), part(1), part(2), part(3)};
    }
    // Allows about 5 of 255 steps for rounding, and does not compare alpha.
    static void ExpectColor(Color found, Color expected) {
        EXPECT_NEAR(found.r, expected.r, 0.02f);
        EXPECT_NEAR(found.g, expected.g, 0.02f);
        EXPECT_NEAR(found.b, expected.b, 0.02f);
    }

    Canvas& canvas = Scenes::Persistent().AddObject("canvas").Add<Canvas>();
};

TEST_F(DrawingTest, AStillScreenIsNotDrawnAndAChangeDrawsItsOwnAreaOnly) {
    AddFill({0, 0, 200, 100}, blue);
    Image& left = AddFill({10, 10, 20, 20}, red);
    AddFill({100, 10, 20, 20}, green);
    EXPECT_EQ(Frame().paintings, 3);
    ExpectColor(PixelAt(20, 20), red);
    ExpectColor(PixelAt(110, 20), green);
    // Nothing has changed since the last frame, so the earlier picture stays and nothing is drawn.
    EXPECT_EQ(Frame().drawCalls, 0);

    left.SetColor(green);
    const Drawing::Costs costs = Frame();
    EXPECT_EQ(costs.paintings, 1);
    EXPECT_EQ(costs.quads, 2);  // the background and the element, but not its neighbour
    ExpectColor(PixelAt(20, 20), green);

    // The element now covers 60 to 80 in both directions. Moving it does not paint it again, but
    // both the area it left and the one it reached must be redrawn.
    left.Object().Place().SetAnchoredPosition({70, 70});
    EXPECT_EQ(Frame().paintings, 0);
    ExpectColor(PixelAt(20, 20), blue);
    ExpectColor(PixelAt(70, 70), green);

    left.Object().Destroy();
    Frame();
    Frame();
    ExpectColor(PixelAt(70, 70), blue);
}

TEST_F(DrawingTest, WhatDoesNotOverlapSharesADrawCall) {
    const SpritePtr sprite = MakeSprite(PlainPicture(8, red), "red");
    Plate plate;
    plate.top = plate.bottom = blue;
    // Ten columns and three rows, 20 pixels apart, with panels 14 pixels wide, so no panel touches
    // another. The first panel begins at 2 and its image at 4, reaching to 12.
    for (int i = 0; i < 30; i++) {
        const float x = static_cast<float>(i % 10) * 20, y = static_cast<float>(i / 10) * 20;
        Panel& panel = Add<Panel>({x + 2, y + 2, 14, 14});
        panel.SetPlate(plate);
        Add<Image>({2, 2, 8, 8}, &panel.Object()).SetSprite(sprite);
    }
    // One call draws all panels and a second one all images, although each image was added right
    // after its panel.
    EXPECT_EQ(Frame().drawCalls, 2);
    ExpectColor(PixelAt(6, 6), red);

    // A panel above an image needs a draw call of its own, and the image on that panel another one.
    Panel& above = Add<Panel>({0, 0, 40, 40});
    above.SetPlate(plate);
    Add<Image>({10, 10, 8, 8}, &above.Object()).SetSprite(sprite);
    // The new panel covers the first images and so cannot join the earlier panels. Its own image
    // spans 10 to 18, which leaves (6, 6) blue and makes (12, 12) red.
    EXPECT_EQ(Frame().drawCalls, 4);
    ExpectColor(PixelAt(6, 6), blue);
    ExpectColor(PixelAt(12, 12), red);
}

TEST_F(DrawingTest, OrderGroupsAndMasks) {
    Image& lower = AddFill({0, 0, 50, 50}, red);
    Image& upper = AddFill({0, 0, 50, 50}, green);
    Frame();
    ExpectColor(PixelAt(10, 10), green);
    EXPECT_GT(upper.Depth(), lower.Depth());

    // Later siblings are drawn above earlier ones, so the red element comes to the front.
    lower.Object().SetSiblingIndex(1);
    Frame();
    ExpectColor(PixelAt(10, 10), red);

    // A canvas of its own with a sorting order lifts the element above its siblings, whatever its
    // place among them.
    Canvas& own = upper.Object().Add<Canvas>();
    own.overrideSorting = true;
    own.sortingOrder = 5;
    Frame();
    ExpectColor(PixelAt(10, 10), green);

    CanvasGroup& group = upper.Object().Add<CanvasGroup>();
    group.alpha = 0.5f;
    Frame();
    // Half of the green lies over the red, which leaves 0.5 of each.
    ExpectColor(PixelAt(10, 10), {0.5f, 0.5f, 0, 1});

    SceneObject& window = AddFill({100, 0, 20, 20}, blue).Object();
    window.Add<RectMask>();
    // The child begins 10 pixels into its parent and would span x = 110 to 160, but the mask cuts
    // it at 120. At 125 the empty screen shows.
    AddFill({10, 0, 50, 20}, red, &window);
    Frame();
    ExpectColor(PixelAt(105, 10), blue);
    ExpectColor(PixelAt(115, 10), red);
    ExpectColor(PixelAt(125, 10), {0, 0, 0, 1});
}

TEST_F(DrawingTest, WhatOthersCoverIsNamed) {
    AddFill({0, 0, 200, 100}, blue);
    const Image &under = AddFill({10, 10, 20, 20}, red), &half = AddFill({50, 10, 20, 20}, red),
                &shaded = AddFill({90, 10, 20, 20}, red);
    AddFill({5, 5, 30, 30}, green);
    Image& cover = AddFill({60, 5, 30, 30}, green);
    AddFill({90, 10, 20, 20}, {0, 0, 0, 0.5f});
    Frame();
    const Drawable* all[] = {&under, &half, &shaded};
    // The green element spans 5 to 35 and hides the first one completely. The half-covered and the
    // shaded ones do not count as unseen.
    EXPECT_EQ(Drawing::Unseen(all), std::vector<const Drawable*>{&under});
    const auto any = [](const SceneObject&) { return true; };
    // The cover begins at x = 60 and hides the right half of an element from 50 to 70: 10 × 20
    // pixels.
    EXPECT_EQ(Drawing::HiddenPixels(half, any), 200);
    // What lies above this one is half transparent, and such an element hides nothing.
    EXPECT_EQ(Drawing::HiddenPixels(shaded, any), 0);
    // The function chooses which objects count as covering. Without the cover nothing hides the
    // element.
    EXPECT_EQ(Drawing::HiddenPixels(half, [&](const SceneObject& other) { return &other != &cover.Object(); }), 0);
}

TEST_F(DrawingTest, ImagesShowAPartOfTheirSprite) {
    Image& image = Add<Image>({0, 0, 40, 40});
    image.SetSprite(MakeSprite(PlainPicture(8, red), "red"));
    // Half of a horizontal fill shows the left side, and half of a vertical one the bottom. A
    // radial fill begins at the top and runs clockwise: a quarter shows the upper right corner,
    // and three quarters leave out the upper left one. Reversed, it runs the other way, so half
    // shows the left side.
    struct {
        Image::Fill fill;
        bool reversed;
        float amount;
        const char* corners;  // lower left, upper left, upper right and lower right corner
    } const cases[] = {{Image::Fill::Horizontal, false, 0.5f, "##.."}, {Image::Fill::Horizontal, true, 0.5f, "..##"},
                       {Image::Fill::Vertical, false, 0.5f, "#..#"},   {Image::Fill::Radial, false, 0.25f, "..#."},
                       {Image::Fill::Radial, true, 0.5f, "##.."},      {Image::Fill::Radial, false, 0.75f, "#.##"},
                       {Image::Fill::Radial, false, 1, "####"}};
    for (const auto& one : cases) {
        image.SetFill(one.fill, one.reversed);
        image.SetFillAmount(one.amount);
        Frame();
        std::string corners;
        // The points lie 8 pixels from the edges of an image of 40, one in each quarter, in the
        // order in which the cases list their corners.
        for (const Vec2 at : {Vec2{8, 8}, Vec2{8, 32}, Vec2{32, 32}, Vec2{32, 8}})
            corners += PixelAt(static_cast<int>(at.x), static_cast<int>(at.y)).r > 0.5f ? '#' : '.';
        EXPECT_EQ(corners, one.corners) << static_cast<int>(one.fill) << " " << one.amount;
    }
}

TEST_F(DrawingTest, MeshesShowTheTextureOfTheirMaterial) {
    MeshRenderer& renderer = canvas.Object().AddChild("shape").Add<MeshRenderer>();
    const auto mesh = std::make_shared<Mesh>();
    // The object sits in the middle of the canvas, so the corners appear at (100, 50), (100, 100)
    // and (200, 50). The point (110, 60) is inside, and (190, 90) lies beyond the slanted side.
    mesh->vertices = {{0, 0, 0}, {0, 50, 0}, {100, 0, 0}};
    mesh->triangles = {0, 1, 2};
    renderer.SetMesh(mesh);
    const auto material = std::make_shared<Material>("");
    material->Set("_MainTex", MakeTexture(PlainPicture(4, green)));
    renderer.SetMaterial(material);
    Frame();
    ExpectColor(PixelAt(110, 60), green);
    ExpectColor(PixelAt(190, 90), {0, 0, 0, 1});

    // The rectangle holds the left, lower, right and upper limits in screen pixels, and the
    // keyword switches clipping on. With the right limit at 105, x = 110 vanishes and 102 remains.
    material->Set("_ClipRect", Vec4{0, 0, 105, 100});
    material->SetKeyword(Material::ClipKeyword, true);
    Frame();
    ExpectColor(PixelAt(110, 60), {0, 0, 0, 1});
    ExpectColor(PixelAt(102, 60), green);
}

TEST_F(DrawingTest, CamerasShowTheWorldOnTheScreenAndInTextures) {
    SceneObject& eye = Scenes::Persistent().AddObject("eye");
    eye.Place().SetLocalPosition({0, 0, -10});
    Camera& camera = eye.Add<Camera>();
    camera.halfHeight = 1;  // a world unit is 50 pixels
    camera.background = blue;
    SceneObject& thing = Scenes::Persistent().AddObject("thing");
    SpriteRenderer& renderer = thing.Add<SpriteRenderer>();
    // 100 pixels of a sprite are one world unit, here 50 pixels on the screen, so the square spans
    // x = 75 to 125.
    renderer.SetSprite(MakeSprite(PlainPicture(100, red), "large"));
    Frame();
    ExpectColor(PixelAt(100, 50), red);
    ExpectColor(PixelAt(130, 50), blue);

    // Draws the same world into a texture of half the size, and shows it in an element.
    const auto target = std::make_shared<Texture>(Texture::Kind::Target, 100, 50);
    SceneObject& second = Scenes::Persistent().AddObject("second eye");
    second.Place().SetLocalPosition({0, 0, -10});
    Camera& other = second.Add<Camera>();
    other.halfHeight = 1;
    other.target = target;
    // The middle of this element, at (10, 5), shows the middle of the texture.
    Add<RawImage>({0, 0, 20, 10}).SetTexture(target);
    Frame();
    ExpectColor(PixelAt(50, 25, target), red);
    // The second camera was given no background, so its texture stays transparent where nothing is
    // drawn.
    EXPECT_EQ(PixelAt(5, 25, target).a, 0);
    ExpectColor(PixelAt(10, 5), red);
    // A still world costs nothing either, in the texture or on the screen.
    EXPECT_EQ(Frame().drawCalls, 0);

    // The camera sees two units to each side, so at x = 10 the object is out of view. The texture
    // is then empty, and the first camera's blue shows through the element.
    thing.Place().SetLocalPosition({10, 0, 0});
    Frame();
    ExpectColor(PixelAt(10, 5), blue);

    // Draws a single object, through a disabled camera that sees the lower left corner of the canvas.
    thing.Place().SetLocalPosition({0, 0, 0});
    other.Object().SetActive(false);
    // World units are canvas units here, so the canvas begins in the middle of the texture, at
    // (50, 25), and (40, 20) lies outside it. The square from before would cover that point too,
    // but it is not the object given and is left out.
    Drawing::Render(other, target, &AddFill({0, 0, 200, 100}, green).Object());
    ExpectColor(PixelAt(60, 30, target), green);
    EXPECT_EQ(PixelAt(40, 20, target).a, 0);
}

// A camera that looks down at 30°: one world unit is 20 pixels wide, and 10 pixels deep on the ground.
class WorldDrawingTest : public DrawingTest {
protected:
    WorldDrawingTest() {
        // Five units fill the 100 pixels of height. Depth on the ground shrinks by the sine of
        // 30°, which is one half.
        camera.halfHeight = 2.5f;
        camera.background = blue;
        camera.Object().Place().SetLocalRotation(Rotation::FromAngles({30, 0, 0}));
    }
    // A figure of 2 × 2 units; `foot` is its lowest point.
    static SpriteRenderer& AddFigure(Vec3 foot, Color color) {
        SceneObject& object = Scenes::Persistent().AddObject("figure");
        object.Place().SetLocalPosition(foot);
        // Seen from the camera, the turned parent would show the figure edge-on. The body has to
        // turn itself towards the camera, as Facing::Camera demands.
        object.Place().SetLocalRotation(Rotation::FromAngles({0, 90, 0}));
        SpriteRenderer& renderer = object.AddChild("body").Add<SpriteRenderer>();
        // The size of 200 gives two world units although the texture has 2 × 2 pixels, and the
        // pivot puts the middle of the lower edge at the foot.
        renderer.SetSprite(std::make_shared<Sprite>(Sprite{.name = "",
                                                           .texture = MakeTexture(PlainPicture(2, color)),
                                                           .size = {200, 200},
                                                           .pivot = {0.5f, 0},
                                                           .border = {}}));
        renderer.SetFacing(Facing::Camera);
        return renderer;
    }

    Camera& camera = Scenes::Persistent().AddObject("eye").Add<Camera>();
};

TEST_F(WorldDrawingTest, FiguresAreSortedByDistanceInOneDrawCall) {
    // Added first but nearest, so it must be drawn last. Its foot is one unit in front of the
    // middle, at y = 40, and it reaches 80, while the green figure spans 50 to 90.
    SpriteRenderer& near = AddFigure({0, 0, -1}, {0.25f, 0, 0, 1});
    // A tint may exceed 1: the dark red of 0.25 times 4 gives full red.
    near.SetColor({4, 1, 1, 1});
    AddFigure({0, 0, 0}, green);
    EXPECT_EQ(Frame().drawCalls, 1);
    ExpectColor(PixelAt(100, 78), red);
    ExpectColor(PixelAt(100, 88), green);
    ExpectColor(PixelAt(100, 92), blue);

    const std::uint32_t tree = SceneObject::TreeVersion();
    near.Object().SetActive(false);
    Frame();
    ExpectColor(PixelAt(100, 78), green);
    ExpectColor(PixelAt(100, 45), blue);
    // One unit behind the middle the figure spans y = 60 to 100, so the green one hides it up to
    // 90 and its top shows at 95.
    near.Object().Parent()->Place().SetLocalPosition({0, 0, 1});
    near.Object().SetActive(true);
    Frame();
    ExpectColor(PixelAt(100, 78), green);
    ExpectColor(PixelAt(100, 95), red);
    // Neither switching an object off and on nor moving it counts as a change of the tree.
    EXPECT_EQ(SceneObject::TreeVersion(), tree);
}

TEST_F(WorldDrawingTest, ShadersMoveVerticesByTheValuesOfEachRenderer) {
    // The shader gets value 0 of a renderer as uv1 and value 1 as uv2. It moves the figure along x
    // by the first and paints it in the second, ignoring the sprite's green.
    RegisterWorldShader(
        "Moved",
        {.fragment = "void main() { pixel = uv2; }",
         .vertex = "uniform float _Way; void Move(inout vec3 world, inout vec4 color) { world.x += uv1.x * _Way; }"});
    // Set for all materials, while the direction comes from each renderer. The figures move by 3 ×
    // 20 = 60 pixels from the middle, to x = 40 and 160.
    Material::Globals().Set("_Way", 3.0f);
    for (const float way : {-1.0f, 1.0f}) {
        SpriteRenderer& figure = AddFigure({}, green);
        figure.SetMaterial(Material::Shared("Moved"));
        // The figure appears up to three units from its own place, and the reach matches that
        // distance.
        figure.SetReach(3);
        figure.SetValue(0, {way, 0, 0, 0});
        // For -1 the colour is (-1, 1, 0), shown as green, and for 1 it is (1, -1, 0), shown as
        // red.
        figure.SetValue(1, {way, -way, 0, 1});
    }
    // Different values do not split the two figures into separate draw calls.
    EXPECT_EQ(Frame().drawCalls, 1);
    ExpectColor(PixelAt(40, 60), green);
    ExpectColor(PixelAt(100, 60), blue);
    ExpectColor(PixelAt(160, 60), red);
}

TEST_F(WorldDrawingTest, ALineLiesOnTheGroundAndRepeatsItsPicture) {
    auto& line = Scenes::Persistent().AddObject("line").Add<LineRenderer>();
    line.SetSprite(MakeSprite({4, 1, {255, 0, 0, 255, 255, 0, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255}}, "stripes"));
    // Eight units at 10 pixels each run from y = 10 to 90. With a tile length of 4 the picture
    // appears twice, each time 20 pixels of red and then 20 of green.
    line.SetPoints(std::array<Vec3, 2>{{{0, 0, -4}, {0, 0, 4}}});
    line.SetOnGround(true);
    line.SetTileLength(4);
    EXPECT_EQ(Frame().quads, 2);
    for (const int y : {20, 60}) ExpectColor(PixelAt(100, y), red), ExpectColor(PixelAt(100, y + 20), green);
    ExpectColor(PixelAt(100, 95), blue);
    // Half a picture is two units, or 20 pixels, so green now stands where red was.
    line.SetTextureOffset(-0.5f);
    Frame();
    ExpectColor(PixelAt(100, 20), green);
}

TEST_F(DrawingTest, ABlurSpreadsAlongItsOffsets) {
    const auto from = std::make_shared<Texture>(Texture::Kind::Target, 32, 32);
    const auto to = std::make_shared<Texture>(Texture::Kind::Target, 32, 32);
    // One white column, a single pixel wide and as high as the texture.
    from->Write(16, 0, 1, 32, std::vector<std::uint8_t>(32 * 4, 255));
    Material blur("Hidden/BlurAndFlares");
    // The offset is one pixel upwards. Blurring the column along its own length leaves its middle
    // white.
    blur.Set("_Offsets", Vec4{0, 1 / 32.0f, 0, 0});
    Drawing::Copy(*from, *to, blur);
    EXPECT_NEAR(PixelAt(16, 16, to).r, 1, 0.01f);
    // Sideways, the column keeps 0.4 of its brightness, and 0.1 arrives two pixels away.
    blur.Set("_Offsets", Vec4{1 / 32.0f, 0, 0, 0});
    Drawing::Copy(*from, *to, blur);
    EXPECT_NEAR(PixelAt(16, 16, to).r, 0.4f, 0.01f);
    EXPECT_NEAR(PixelAt(18, 16, to).r, 0.1f, 0.01f);
}

TEST_F(DrawingTest, MaterialsBringShadersWithValuesAndKeywords) {
    RegisterShader("Test/Swap", R"(
        uniform vec4 _Color;
        void main() {
        #ifdef SWAP
            pixel = tint.grba;
        #else
            pixel = _Color;
        #endif
        })");
    Image& image = AddFill({0, 0, 50, 50}, red);
    const auto material = std::make_shared<Material>("Test/Swap");
    image.SetMaterial(material);
    material->Set("_Color", blue);
    Frame();
    ExpectColor(PixelAt(10, 10), blue);
    // The image itself is untouched; a change to its material alone must bring about a new
    // drawing.
    material->SetKeyword("SWAP", true);
    Frame();
    ExpectColor(PixelAt(10, 10), green);
}

TEST_F(DrawingTest, ParticlesAreBornAndSteered) {
    SceneObject& object = canvas.Object().AddChild("sparks");
    object.Place().SetLocalPosition({0, 0, 0});
    ParticleSystem& sparks = object.Add<ParticleSystem>();
    sparks.SetSortingOrder(1);
    // Stopped, the system bears nothing by itself, and the particles that follow come from Emit
    // alone.
    sparks.Stop();
    EXPECT_FALSE(sparks.IsAlive());
    sparks.SetLook({.sprite = MakeSprite(PlainPicture(4, red), "spark"), .lifetime = {1, 1}, .size = {8, 8}});
    sparks.Emit(3);
    // Positions count from the system, which lies at (100, 50) on the screen, so these appear at
    // (150, 70). Without a velocity they stay where they are put.
    for (Particle& one : sparks.Particles()) one.position = {50, 20, 0}, one.velocity = {};
    sparks.Particles()[0].position = {-50, -20, 0};
    Frame();
    ExpectColor(PixelAt(150, 70), red);
    ExpectColor(PixelAt(50, 30), red);
    // A particle whose time is over is removed in the next frame, which leaves two.
    sparks.Particles()[0].remainingLifetime = -1;
    Frame();
    ExpectColor(PixelAt(50, 30), {0, 0, 0, 1});
    EXPECT_EQ(sparks.Particles().size(), 2u);
    // With the two short frames before, more than the lifetime of one second has passed.
    Engine::Frame(1);
    EXPECT_FALSE(sparks.IsAlive());
}

TEST_F(DrawingTest, ParticlesWaitForTheirDelayAndComeToRestOnTheirPlane) {
    SceneObject& object = Scenes::Current().AddObject("splinters");
    object.Place().SetLocalPosition({0, 2, 0});
    object.Place().SetLocalScale({2, 2, 2});
    ParticleSystem& splinters = object.Add<ParticleSystem>();
    splinters.SetLook({.burst = 4,
                       .lifetime = {9, 9},
                       .gravity = {0, -10, 0},
                       .plane = ParticlePlane::ground,
                       .delay = 0.5f,
                       .evenly = true,
                       .rise = {1, 3}});
    splinters.SetCollisionPlane(&Scenes::Current().AddObject("ground"));
    splinters.Play();
    Engine::Frame(0.4f);
    // While it waits for its delay the system counts as alive, though it has no particles yet.
    EXPECT_TRUE(splinters.IsAlive() && splinters.Particles().empty());
    // Three more seconds let the particles rise, fall and settle, well within their lifetime of 9.
    for (int i = 0; i < 60; i++) Engine::Frame(0.05f);
    ASSERT_EQ(splinters.Particles().size(), 4u);
    // Particles are placed relative to their system, which is raised and scaled by two, so the
    // height is compared in the world.
    for (const Particle& one : splinters.Particles()) EXPECT_NEAR(object.Place().ToWorld(one.position).y, 0, 0.01);
}

TEST(Picture, KeepsItsPixelsThroughAFileAndStandsInForADamagedOne) {
    const Picture picture = PlainPicture(3, red);
    const std::string file = picture.ToPng();
    EXPECT_EQ(Picture::FromPng(file, "red").pixels, picture.pixels);
    testing::internal::CaptureStderr();
    for (const std::string& damaged : {std::string(), std::string("no picture"), file.substr(0, file.size() / 2)})
        EXPECT_EQ(Picture::FromPng(damaged, "broken.png").pixels, Picture::StandIn().pixels);
    EXPECT_NE(testing::internal::GetCapturedStderr().find("broken.png"), std::string::npos);
}

}  // namespace
}  // namespace Corvane
