/*
 * Checks components that change the look of a widget when its state changes, and animator states
 * that call methods on their object. A Button at the top owns the state machine, and behaviours on
 * its descendants follow it: one switches children on and off, one swaps materials and one plays
 * clips. Objects that need configuration are switched off while it is filled in and then on again.
 * Clips move only when Engine::Frame runs.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/ui/behaviours/AnimationBehaviour.h"
#include "Corvane.Runtime/ui/behaviours/AnimatorHooks.h"
#include "Corvane.Runtime/ui/behaviours/MaterialBehaviour.h"
#include "Corvane.Runtime/ui/behaviours/SelectorBehaviour.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

class Behaviours : public testing::Test {
protected:
    ~Behaviours() override { Engine::Reset(); }

    // A clip that moves the object to x in half a second.
    static ClipPtr MakeClip(const std::string& name, float x) {
        auto clip = std::make_shared<AnimationClip>();
        clip->name = name;
        // Animator::Play is given the hash of the bare name, so the clip has to carry the same
        // one.
        clip->nameHash = GenerateNameHash(name);
        clip->seconds = 0.5f;
        AnimationClip::Move& move = clip->moves.emplace_back();
        move.from = 0, move.to = x, move.seconds = 0.5f;
        return clip;
    }

    SceneObject& object = Scenes::Persistent().AddObject("button");
    Button& button = object.Add<Button>();
};

TEST_F(Behaviours, FollowTheStatesOfTheWidgetAboveThem) {
    SceneObject& looks = object.AddChild("looks");
    SceneObject& normal = looks.AddChild("normal");
    SceneObject& disabled = looks.AddChild("disabled");
    // The selector shows the child named like the current state, without the "Button." prefix, and
    // hides the other.
    looks.Add<SelectorBehaviour>();
    EXPECT_TRUE(normal.IsActive());
    EXPECT_FALSE(disabled.IsActive());

    SceneObject& picture = object.AddChild("picture");
    auto& image = picture.Add<Image>();
    picture.SetActive(false);
    auto& material = picture.Add<MaterialBehaviour>();
    // Button.normal has no entry here. That is why the material set for the disabled state is
    // still there once the button is enabled again.
    ASSERT_TRUE(ReadConfig("Button.disabled=Additive Button.pressed=", material.configuration,
                           [](std::string_view shader) { return std::make_shared<Material>(std::string(shader)); }));
    picture.SetActive(true);
    button.SetInteractable(false);
    EXPECT_TRUE(disabled.IsActive());
    ASSERT_NE(image.GetMaterial(), nullptr);
    button.SetInteractable(true);  // this state doesn't change the material
    EXPECT_NE(image.GetMaterial(), nullptr);
}

TEST_F(Behaviours, AClipThatIsCutShortLeavesItsEnd) {
    SceneObject& moved = object.AddChild("moved");
    moved.SetActive(false);
    moved.Add<ClipPlayer>();
    auto& animation = moved.Add<AnimationBehaviour>();
    animation.configuration.states = {{GenerateNameHash("Button.normal"), MakeClip("rest", 10)},
                                      {GenerateNameHash("Button.onClick"), MakeClip("jump", 70)}};
    moved.SetActive(true);
    // The machine reports the longest duration of its behaviours, here the half second of the clip
    // for the normal state.
    EXPECT_EQ(button.StateMachine()->MaxBehaviourDuration(), 0.5f);
    Engine::Frame(0.1f);
    // Only 0.1 s of 0.5 s has run, and the disabled state has no clip. The object still jumps to
    // the clip's end at 10 instead of stopping on the way.
    button.SetInteractable(false);
    EXPECT_NEAR(moved.Place().Shift().x, 10, 0.01f);

    VisualEvent(object, "Button.onClick").Execute();
    Engine::Frame(0.1f);
    moved.SetActive(false);
    EXPECT_NEAR(moved.Place().Shift().x, 70, 0.01f);

    // The state changes while the object is hidden, so showing it brings the "rest" clip into play
    // as well. The click comes later and must win: the object ends at 70, not at 10.
    button.SetInteractable(true);  // this state has a clip of its own
    moved.SetActive(true);
    VisualEvent(object, "Button.onClick").Execute();
    Engine::Frame(0.1f);
    moved.SetActive(false);
    EXPECT_NEAR(moved.Place().Shift().x, 70, 0.01f);
}

struct Listener : Component {
    std::vector<std::string> heard;
    void Finished() { heard.push_back("finished"); }
    void Left() { heard.push_back("left"); }
    // Makes the two methods callable by name, which is how the hooks below refer to them.
    MESSAGES(Finished, Left)
};

TEST_F(Behaviours, AnimatorStatesCallTheirObject) {
    auto table = std::make_shared<AnimatorTable>();
    AnimatorTable::State walk, stand;
    walk.clip = *MakeClip("Walk", 1);
    walk.hooks = {{"OnCompleteState", {{"methodToCall", "Finished"}}, "test"},
                  {"OnExitState", {{"methodToCall", "Left"}}, "test"}};
    stand.clip = *MakeClip("Stand", 0);
    table->layers = {{"Base Layer", {walk, stand}, {}}};
    auto& listener = object.Add<Listener>();
    auto& animator = object.Add<Animator>();
    animator.SetTable(table);
    // The frames add up to 0.9 s, well past the 0.5 s of Walk, the first state in the table.
    // Completion is told once, and "left" is missing because Walk is still the current state.
    for (int i = 0; i < 9; i++) Engine::Frame(0.1f);
    EXPECT_THAT(listener.heard, testing::ElementsAre("finished"));
    animator.Play(GenerateNameHash("Stand"));
    animator.Play(GenerateNameHash("Walk"));
    listener.heard.clear();
    // Walk has had no frame to run in, yet leaving it tells completion first and then the exit, so
    // listeners can count on both.
    animator.Play(GenerateNameHash("Stand"));  // before the first state has ended
    EXPECT_THAT(listener.heard, testing::ElementsAre("finished", "left"));
}

}  // namespace
}  // namespace Corvane
