/*
 * Checks how sprite animations pick frames, sides and locator positions, and how a player puts
 * them on a renderer. The plain tests question an animation made by Numbered directly, while the
 * SpritePlayer tests move time with Engine::Frame. There the sprite's name tells which side and
 * frame is visible, and the events tell which frames were passed between two checks.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/rendering/sprites/SimplePoolableSpriteAnimation.h"
#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "base/Json.h"

namespace Corvane {
namespace {

// The sprites are named "direction.frame", and each frame reports its number.
std::shared_ptr<SpriteAnimation> Numbered(int directions, std::vector<int> multipliers) {
    auto animation = std::make_shared<SpriteAnimation>();
    animation->fps = 10;
    for (int d = 0; d < directions; d++) {
        auto& sprites = animation->directions.emplace_back().sprites;
        for (std::size_t f = 0; f < multipliers.size(); f++) {
            auto sprite = std::make_shared<Sprite>();
            sprite->name = std::to_string(d) + "." + std::to_string(f);
            sprites.push_back(sprite);
        }
    }
    // Has to run before the multipliers are moved away below, as it takes its count from them.
    for (int f = 0; f < std::ssize(multipliers); f++)
        animation->events.push_back({f, "Reached", EventParameterType::Int, "", f, 0, false, ""});
    animation->durationMultiplier = std::move(multipliers);
    return animation;
}

// MESSAGES makes Reached known under the name that the events of Numbered carry. The number
// arrives as a double and is cast back.
struct FrameListener : Component {
    std::vector<int> frames;
    void Reached(double frame) { frames.push_back(static_cast<int>(frame)); }
    MESSAGES(Reached)
};

class SpritePlayer : public testing::Test {
protected:
    ~SpritePlayer() override { Engine::Reset(); }

    // The components are initialised from this object, so it has to stay declared before them.
    SceneObject& object = Scenes::Persistent().AddObject("figure");
    SpriteRenderer& renderer = object.Add<SpriteRenderer>();
    FrameListener& heard = object.Add<FrameListener>();
    SpriteAnimationPlayer& player = object.Add<SpriteAnimationPlayer>();
};

TEST(SpriteAnimation, FramesLastByTheirMultipliers) {
    const auto animation = Numbered(1, {1, 2, 1});
    EXPECT_FLOAT_EQ(animation->Duration(), 0.4f);
    // At 10 frames a second the 4 units last 0.4 s. 0.24 is 0.96 units and still frame 0, 0.5 is 2
    // units and inside the double frame 1, and 0.75 is 3 units, where frame 2 starts. The end
    // itself stays on the last frame.
    for (const auto& [time, frame] : {std::pair{-1.0f, 0u}, {0.24f, 0u}, {0.5f, 1u}, {0.75f, 2u}, {1.0f, 2u}})
        EXPECT_EQ(animation->GetFrameNumberForNormalizedTime(time), frame) << time;
}

TEST(SpriteAnimation, HalvesBetweenDirectionsGoToTheEvenOne) {
    const auto animation = Numbered(8, {1});
    bool flip = true;
    // With 8 directions, 0.0625 is 0.5 steps and goes to 0, 0.1875 is 1.5 steps and goes to 2, and
    // 0.99 is 7.92 steps, which rounds to 8 and wraps to 0.
    for (const auto& [direction, index] : {std::pair{0.0625f, 0}, {0.1875f, 2}, {0.99f, 0}, {-1.0f, 0}})
        EXPECT_EQ(animation->GetDirectionIndex(direction, flip), index) << direction;
    EXPECT_FALSE(animation->GetSprite(-0.25f, 0, flip));
}

TEST(SpriteAnimation, LocatorsFollowFramesThatAreRepeatedOrDropped) {
    Locator locator =
        FromJson<LocatorJSONData>(R"({"locators": [{"positions": [{"x": 1}, {"x": 2}], "scale": 2}]})").locators.at(0);
    locator.DuplicatorLocatorInfo(3);  // frames: 1 1 1 2 2 2
    locator.SkipNFrames(1, 2);         // frames: 1 2 2
    std::vector<float> xs;
    for (std::size_t i = 0; i < 4; i++) xs.push_back(locator.GetPos(i).x);
    // The scale of 2 turns 1 and 2 into 2 and 4. Index 3 lies past the three remaining frames and
    // gives 0.
    EXPECT_THAT(xs, testing::ElementsAre(2, 4, 4, 0));
}

TEST_F(SpritePlayer, ShowsTheSideThatTheCameraSeesAndMirrorsLocators) {
    SceneObject& eye = Scenes::Persistent().AddObject("eye");
    eye.Place().SetLocalRotation(Rotation::FromAngles({47, 180, 0}));  // looks towards -z, so +x is on its left
    eye.Add<Camera>();
    // Five sides cover the half circle from facing away (0) to facing the camera (4). Being
    // mirrored, they serve the other half too.
    const auto animation = Numbered(5, {1});
    animation->mirrored = true;
    animation->locators.push_back({"muzzle", {{}, {}, {{50, 100, 0}}}, {}, {}});
    SceneObject& muzzle = object.AddChild("muzzle");
    player.AddLocator(&muzzle);
    EXPECT_THROW(player.AddLocator(&object.AddChild("muzzle")), Error);
    player.PlayLoop(animation);

    const auto shown = [&](Vec3 facing) {
        player.SetOrientation(facing);
        Engine::Frame(0.01f);
        return renderer.GetSprite()->name;
    };
    EXPECT_EQ(shown({0, 0, -1}), "0.0");
    EXPECT_EQ(shown({0, 0, 1}), "4.0");
    EXPECT_EQ(shown({-1, 0, 0}), "2.0");
    EXPECT_EQ(muzzle.Place().Position(), (Vec3{0.5f, 1, 0}));
    EXPECT_EQ(shown({1, 0, 0}), "2.0");
    EXPECT_EQ(muzzle.Place().Position(), (Vec3{-0.5f, 1, 0}));
    EXPECT_EQ(muzzle.Place().LocalScale().x, -1);
    // About 8 degrees past +x, or 0.02 of a turn, which leaves the direction where it was.
    shown({1, 0, 0.14f});
    EXPECT_FLOAT_EQ(player.Direction(), 0.75f) << "too slight a turn";
    EXPECT_THAT(heard.frames, testing::ElementsAre(0)) << "turning passes no frame";
}

TEST_F(SpritePlayer, TellsEveryFrameThatItPassesAlsoAcrossTheLoop) {
    player.PlayLoop(Numbered(1, {1, 1, 1, 1, 1}));
    Engine::Frame(0.15f);
    Engine::Frame(0.2f);
    // The clock goes from 0.35 to 0.65 s in a loop of 0.5 s, so this step passes frame 4 and then
    // 0 and 1 of the next round.
    Engine::Frame(0.3f);
    EXPECT_THAT(heard.frames, testing::ElementsAre(0, 1, 2, 3, 4, 0, 1));
}

TEST_F(SpritePlayer, EndsOnceOnItsLastFrameEvenWithTooManyMultipliers) {
    const auto animation = Numbered(1, {1, 1});
    // Added after Numbered has made its two sprites, so the third multiplier has no sprite.
    animation->durationMultiplier.push_back(1);
    int ends = 0;
    player.PlayOnce(animation, [&] { ends++; });
    for (int i = 0; i < 5; i++) Engine::Frame(0.11f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(renderer.GetSprite()->name, "0.1");
}

TEST_F(SpritePlayer, APooledEffectGoesBackAtItsEndEachTime) {
    SceneObject& prototype = Scenes::Persistent().AddObject("puff");
    prototype.SetActive(false);
    prototype.SetRecipe([](SceneObject& copy) {
        copy.Add<SpriteAnimationPlayer>().SetCurrentAnimation(Numbered(1, {1, 1}));
        copy.Add<SimplePoolableSpriteAnimation>();
    });
    SimplePool<SimplePoolableSpriteAnimation> pool(prototype, 1);
    // The effect lasts 0.2 s: after 0.15 s it is still out, after 0.3 s it is back. The second use
    // shows that it plays from its start again.
    for (int use = 0; use < 2; use++) {
        pool.Pop();
        Engine::Frame(0.15f);
        EXPECT_EQ(pool.GetPoolSize(), 0u);
        Engine::Frame(0.15f);
        EXPECT_EQ(pool.GetPoolSize(), 1u);
    }
}

}  // namespace
}  // namespace Corvane
