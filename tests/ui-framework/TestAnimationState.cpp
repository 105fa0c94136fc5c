/*
 * Checks how long animation states last and what they leave behind when they are left. A state
 * looks up its configuration through the context and drives a fake sprite player or a real
 * ClipPlayer. Two clocks are involved: machine.Update advances the states, while Engine::Frame
 * advances clips on scene objects.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/ui/animation/AnimationState.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

struct Motion : SpriteMotion {
    Motion(bool loops, float seconds) : loops(loops), seconds(seconds) {}
    bool Loops() const override { return loops; }
    float Duration() const override { return seconds; }
    const bool loops;
    const float seconds;
};

// Nothing here ends by itself: "playing" stays true until a test clears it or the state calls
// Pause, so a test decides when an animation is over.
struct Player : SpriteMotionPlayer, Living {
    void PlayLoop(const SpriteMotionPtr&) override { playing = true; }
    void PlayOnce(const SpriteMotionPtr&) override { playing = true; }
    void Pause() override { playing = false; }
    bool IsPlaying() const override { return playing; }
    void SetSpeed(float newSpeed) override { speed = newSpeed; }
    bool playing = false;
    float speed = 0;
};

struct Configurations : IConfigurationProvider {
    // A path is the context's name and the state's name, as in "Frog.Spawn". A missing path gives
    // null, which is how a state without animation is made. Pointers into a std::map stay valid
    // while other entries are added.
    const AnimationStateConfiguration* GetStateConfiguration(const std::string& path) override {
        const auto found = all.find(path);
        return found == all.end() ? nullptr : &found->second;
    }
    std::map<std::string, AnimationStateConfiguration> all;
};

// The number only makes separate types, because ChangeState picks a state by its type.
template <int N>
class State : public AnimationState<AnimationContext> {
public:
    State(std::string name, float seconds = 0) : AnimationState(std::move(name)), seconds_(seconds) {}
    int completed = 0;

protected:
    // A positive time replaces the duration that the base class works out. Zero leaves the choice
    // to it.
    float GetStateDuration() override { return seconds_ > 0 ? seconds_ : AnimationState::GetStateDuration(); }
    void OnCompleted() override { completed++; }

private:
    const float seconds_;
};

class AnimationStates : public testing::Test {
protected:
    ~AnimationStates() override { Engine::Reset(); }

    Configurations configurations;
    Player player;
    SceneObject& object = Scenes::Persistent().AddObject("frog");
    ClipPlayer& clips = object.Add<ClipPlayer>();
    // Refers to the members above it, so it has to be declared after them.
    AnimationContext frog{"Frog", &player, &clips, nullptr, configurations};
};

TEST_F(AnimationStates, LastForTheirDurationAndCompleteOnce) {
    configurations.all["Frog.Spawn"].spriteAnimation = std::make_shared<Motion>(false, 2);
    const auto spawn = std::make_shared<State<1>>("Spawn", 1);
    const auto idle = std::make_shared<State<2>>("Idle");  // has no animation
    ObjectStateMachine<AnimationContext> machine(frog, {spawn, idle}, false, spawn);
    EXPECT_EQ(player.speed, 2);  // the animation takes 2 s, so it plays at double speed
    machine.Update(0.9f);
    EXPECT_EQ(spawn->completed, 0);
    // The state is now 1.1 s old and past its 1 s, but completion also waits for the player to
    // stop. The two updates after that must complete it once, not twice.
    machine.Update(0.2f);
    EXPECT_EQ(spawn->completed, 0);  // the animation is still running
    player.playing = false;
    machine.Update(0.1f);
    machine.Update(0.1f);
    EXPECT_EQ(spawn->completed, 1);
    machine.ChangeState<State<2>>();
    // With neither a duration nor an animation the state completes as it is entered, before any
    // update.
    EXPECT_EQ(idle->completed, 1);
}

TEST_F(AnimationStates, ShowTheEndOfAClipThatIsLeftBefore) {
    const auto clip = std::make_shared<AnimationClip>();
    clip->name = "Jump";
    clip->seconds = 1;
    AnimationClip::Move& move = clip->moves.emplace_back();
    move.what = Animated::y, move.from = 0, move.to = 40, move.seconds = 1;
    configurations.all["Frog.Jump"].animationClip = clip;
    configurations.all["Frog.Jump"].completeAnimationOnExit = true;
    const auto jump = std::make_shared<State<1>>("Jump");
    const auto idle = std::make_shared<State<2>>("Idle");
    ObjectStateMachine<AnimationContext> machine(frog, {jump, idle}, false, jump);
    // Half of the 1 s clip has run, so y lies somewhere between 0 and 40. Leaving the state then
    // has to put it at exactly 40, because completeAnimationOnExit is set.
    Engine::Frame(0.5f);
    EXPECT_GT(object.Place().Shift().y, 0);
    EXPECT_LT(object.Place().Shift().y, 40);
    machine.ChangeState<State<2>>();
    EXPECT_EQ(object.Place().Shift().y, 40);
    EXPECT_FALSE(clips.Playing());
}

}  // namespace
}  // namespace Corvane
