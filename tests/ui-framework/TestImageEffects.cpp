/*
 * Tests effects that change the vertices or the material of an image. The mesh effects run
 * directly on vertices from a Painting, without a frame, and the tests read the changed points and
 * second coordinates. The reflection needs frames, because it swaps the material of its image over
 * time; one test follows the material and another reads the drawn pixels.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/ui/AnimatedReflection.h"
#include "Corvane.Runtime/ui/ImageEffects.h"
#include "Corvane.Runtime/ui/SlicedFiller.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

class ImageEffectsTest : public testing::Test {
protected:
    ~ImageEffectsTest() override { Engine::Reset(); }

    // The quad of an image that shows a part of its texture.
    static std::vector<WideVertex> Quad(const Rect& uv) {
        Painting painting;
        Painter(painting).Picture(nullptr, {0, 0, 10, 10}, uv);
        // The vertices are copied because the painting that holds them ends with this function.
        const auto vertices = painting.Widen();
        return {vertices.begin(), vertices.end()};
    }

    SceneObject& canvas = Scenes::Persistent().AddObject("canvas");
    SceneObject& object = canvas.AddChild("image");
};

TEST_F(ImageEffectsTest, TheSecondCoordinatesFollowThePicture) {
    std::vector<WideVertex> quad = Quad({0.25f, 0.5f, 0.5f, 0.25f});
    SetUV& shine = object.Add<SetUV>();
    shine.ModifyMesh(quad);
    // The coordinates run from 0 to 1 over the quad, whatever part of the texture it shows.
    // Vertices 0 and 2 are opposite corners.
    EXPECT_EQ(quad[0].uv1.x, 0);
    EXPECT_EQ(quad[2].uv1.x, 1);
    EXPECT_EQ(quad[2].uv1.y, 1);
    shine.SetMin({0.5f, 0});
    shine.SetMax({0.5f, 0});
    shine.ModifyMesh(quad);
    // SetMax adds to the far end instead of replacing it: 1 + 0.5.
    EXPECT_EQ(quad[2].uv1.x, 1.5f);

    SetMask& mask = object.Add<SetMask>();
    mask.length = 4;
    mask.SetMaskByIndex(2);
    mask.ModifyMesh(quad);
    // Part 2 of 4 runs from 2/4 to 3/4. The mask replaces the coordinates that the shine wrote
    // before.
    EXPECT_EQ(quad[0].uv1.x, 0.5f);
    EXPECT_EQ(quad[2].uv1.x, 0.75f);

    std::vector<WideVertex> nowhere = Quad({0, 0, 0, 0});  // an empty area of the texture
    shine.ModifyMesh(nowhere);
    // An empty area has no width to divide by, so all corners get the minimum, 0.5.
    EXPECT_EQ(nowhere[2].uv1.x, 0.5f);
}

TEST_F(ImageEffectsTest, ASlicedImageBecomesAFrame) {
    Sprite sprite;
    sprite.size = {30, 30};
    sprite.border = {10, 10, 10, 10};
    Painting painting;
    Painter(painting).Sliced(sprite, {0, 0, 100, 100});
    InvertImage& frame = object.Add<InvertImage>();
    frame.left = 20, frame.right = 70, frame.bottom = 40, frame.top = 60;
    const std::span<WideVertex> vertices = painting.Widen();
    frame.ModifyMesh(vertices);
    // A sliced picture has nine quads of four vertices, and quad 4 is the centre. Its edges move
    // from 10 and 90 to the values of the frame, while the outer corners of quads 0 and 8 stay in
    // place.
    const std::span<WideVertex> centre = vertices.subspan(4 * 4, 4);
    EXPECT_EQ(centre[0].point, (Vec2{20, 40}));
    EXPECT_EQ(centre[2].point, (Vec2{70, 60}));
    EXPECT_EQ(vertices[0].point, (Vec2{0, 0}));
    EXPECT_EQ(vertices[8 * 4 + 2].point, (Vec2{100, 100}));
    EXPECT_EQ(vertices[8 * 4].point, (Vec2{70, 60}));
}

TEST_F(ImageEffectsTest, AShineSweepsAtIntervalsAndLeavesTheMaterialAsItWas) {
    canvas.Add<Canvas>().FitToScreen();
    object.Place().AddRect();
    Image& image = object.Add<Image>();
    const auto own = std::make_shared<Material>("own"), shine = std::make_shared<Material>("shine");
    image.SetMaterial(own);
    object.Add<SetUV>();
    AnimatedReflection& reflection = object.Add<AnimatedReflection>();
    reflection.reflectionTime = 0.5f;
    reflection.repeatTime = 3;
    reflection.reflectionMaterial = shine;
    reflection.SetEnabled(false);
    // Enabling starts a sweep, so the component is switched off and on once its times and material
    // are set.
    reflection.SetEnabled(true);
    std::string seen;  // one letter for each quarter of a second
    for (int i = 0; i < 16; i++) {
        Engine::Frame(0.25f);
        seen += image.GetMaterial() == shine ? 'S' : '.';
    }
    // The first sweep starts at 0 and is over at 0.5, so only the frame at 0.25 sees it. The next
    // one starts at 3, counted from start to start, and is seen at 3 and 3.25.
    EXPECT_EQ(seen, "S..........SS...");
    reflection.StoreMaterial();
    reflection.RestoreMaterial();
    EXPECT_EQ(image.GetMaterial(), own);
}

TEST_F(ImageEffectsTest, AShineIsSeenWhereItIs) {
    Window::Open({.width = 100, .height = 100, .headless = true});
    Screen::SetSize(100, 100);  // the whole screen instead of the column used in a wide window
    canvas.Add<Canvas>();
    object.Place().Fill();
    object.Add<Image>().SetColor({0.4f, 0.4f, 0.4f, 1});
    object.Add<SetUV>();
    AnimatedReflection& reflection = object.Add<AnimatedReflection>();
    reflection.reflectionTime = 1;
    reflection.repeatTime = 3;
    reflection.SetEnabled(false);
    reflection.SetEnabled(true);
    Engine::Frame(0.5f);
    const std::vector<std::uint8_t> pixels = Drawing::Capture()->Read();
    const auto red = [&](std::size_t x) { return pixels[(50 * 100 + x) * 4]; };
    EXPECT_NEAR(red(5), 102, 2);
    // Half of the reflection time has passed, so the shine is in the middle. The edges keep the
    // plain grey: 0.4 * 255 = 102.
    EXPECT_GT(red(50), 170);
    EXPECT_NEAR(red(95), 102, 2);
    Engine::Reset();
    Window::Close();
}

TEST_F(ImageEffectsTest, ABarIsFilledByWidth) {
    SlicedFiller& bar = canvas.Add<SlicedFiller>();
    object.Place().SetSizeDelta({50, 7});
    bar.filler = &object;
    bar.size = 200;
    bar.SetFillAmount(1.5f);
    // The amount is limited to 1, which gives the full width of 200. The height is not touched.
    EXPECT_EQ(object.Place().SizeDelta(), (Vec2{200, 7}));
}

}  // namespace
}  // namespace Corvane
