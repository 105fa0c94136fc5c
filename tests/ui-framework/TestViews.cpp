/*
 * Checks the life of a view: opening, blocking input, closing by the back button or by a tap,
 * interruption and destruction. The typed tests run the same steps on a plain view and on one with
 * an animator, counting finished callbacks. State changes need frames, so the tests call Frames
 * between a request and its result. The last part tests the state machine on its own, with a log
 * of the calls that its states receive.
 */
#include "Corvane.Runtime/ui/CloseTap.h"
#include "Corvane.Runtime/ui/SetRenderOffset.h"
#include "Corvane.Runtime/ui/View.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Screen.h"
#include "tests/Finger.h"
#include "tests/ui-framework/ViewFixture.h"

namespace Corvane {
namespace {

class Plain : public View {};

// Needs a tenth of a second for each state, and records the states.
class Motion : public IStateBehaviour {
public:
    float GetDuration(int) override { return 0.1f; }
    void OnEnterState(int state) override { seen.push_back(state); }
    void OnExitState(int) override {}
    std::vector<int> seen;
};

// Test bodies reach the fixture through `this->`, because its members depend on the template
// parameter.
template <class V>
class Views : public testing::Test {
protected:
    ~Views() override { Engine::Reset(); }

    static V& Make() {
        SceneObject& object = Scenes::Persistent().AddObject("view");
        AddViewParts(object);
        return object.Add<V>();
    }
    static void Frames(int count) {
        for (int i = 0; i < count; i++) Engine::Frame(0.01f);
    }
    V& view = Make();
    int closed = 0;
    std::function<void()> count = [this] { closed++; };
};
using Both = testing::Types<Plain, AnimatorView>;
TYPED_TEST_SUITE(Views, Both);

TYPED_TEST(Views, ClosesByBackWhenItTakesInput) {
    auto& view = this->view;
    EXPECT_FALSE(view.IsOpened());
    // A view that was never opened has nothing to close, so ForceClose answers false.
    EXPECT_FALSE(view.ForceClose());
    view.Open(this->count);
    this->Frames(1);
    EXPECT_TRUE(view.Interactable());

    view.Block();
    view.Block();
    // Two blocks were set, so one Unblock(false) leaves the view blocked and Back has no effect.
    view.Unblock(false);
    view.Back();
    EXPECT_TRUE(view.Interactable() == false && this->closed == 0);
    view.Unblock(true);
    // The view takes input again, so only this switch can be what stops Back.
    view.allowBackButton = false;
    view.Back();
    this->Frames(2);
    EXPECT_EQ(this->closed, 0);
    view.allowBackButton = true;
    view.Back();
    this->Frames(2);
    EXPECT_EQ(this->closed, 1);
    EXPECT_FALSE(view.IsOpened());
}

TYPED_TEST(Views, TakesAsLongAsItsBehavioursNeed) {
    auto& view = this->view;
    Motion motion;
    view.StateMachine()->RegisterBehaviour(motion);
    view.Open(this->count);
    view.Hide();
    view.Back();  // ignored: the view isn't open yet
    // Eight frames are 0.08 s, less than the 0.1 s the behaviour asks for; four more make 0.12 s.
    this->Frames(8);
    EXPECT_FALSE(view.Interactable());
    this->Frames(4);
    EXPECT_TRUE(view.Interactable());

    view.Close();
    this->Frames(5);
    // Half way through closing, the view still counts as opened.
    EXPECT_TRUE(view.IsOpened());
    int second = 0;
    view.Open([&] { second++; });  // the callback of the interrupted close is called now
    EXPECT_EQ(this->closed, 1);
    this->Frames(12);
    EXPECT_TRUE(view.Interactable());
    // Ends the view without waiting: its callback has run by the next line, and the recorded
    // states go from Opened straight to Closed, without Closing.
    EXPECT_TRUE(view.ForceClose());
    EXPECT_EQ(second, 1);
    EXPECT_EQ(this->closed, 1);
    const auto hash = [](const char* name) { return GenerateNameHash(name); };
    EXPECT_EQ(motion.seen, (std::vector<int>{hash("Closed"), hash("Opening"), hash("Opened"), hash("Closing"),
                                             hash("Opening"), hash("Opened"), hash("Closed")}));
    // The behaviour is a local variable while the view lives until the fixture's destructor, so it
    // must be taken out before it goes out of scope.
    view.StateMachine()->UnregisterBehaviour(motion);
}

TYPED_TEST(Views, TellsItsEndAlsoWhenItIsDestroyed) {
    this->view.Open(this->count);
    const Ref<IView> kept = &this->view;
    this->view.Object().Destroy();
    // The reference is invalid as soon as Destroy is called. After the next frame the finished
    // callback has run once and the reference itself tests as empty, so whoever waits for the view
    // isn't left waiting.
    EXPECT_FALSE(IsValid(kept));
    this->Frames(1);
    EXPECT_EQ(this->closed, 1);
    EXPECT_FALSE(kept);
}

TEST(SetRenderOffset, KeepsParticlesAboveTheirView) {
    SceneObject& object = Scenes::Persistent().AddObject("view");
    AddViewParts(object);
    auto& view = object.Add<AnimatorView>();
    view.Open({});
    SceneObject& effect = object.AddChild("effect");
    const auto& sprite = effect.AddChild("spark").Add<SpriteRenderer>();
    effect.Add<SetRenderOffset>();
    // A second order shows that the offset follows later changes: 10 gives 11, then 20 gives 21.
    for (const int order : {10, 20}) {
        view.SetSortingOrder(order);
        Engine::Frame(0.01f);
        EXPECT_EQ(sprite.SortingOrder(), order + 1);
    }
    Engine::Reset();
}

TEST(CloseTap, ClosesWhenThePlayerTapsBesideTheContent) {
    Screen::SetSize(1080, 1920);
    SceneObject& object = Scenes::Persistent().AddObject("view");
    AddViewParts(object);
    object.Add<CloseTap>();
    auto& view = object.Add<AnimatorView>();
    SceneObject& ground = object.AddChild("ground");
    ground.Place().Fill();
    ground.Add<Panel>();
    // Added after the ground and so drawn above it; the tap in the middle meets the board, the one
    // at y = 100 only the ground.
    SceneObject& board = object.AddChild("board");
    board.Place().AddRect();
    board.Add<Panel>();
    view.Open({});
    Engine::Frame(0.01f);
    const Finger finger;
    finger.Tap({540, 960});
    EXPECT_TRUE(view.IsOpened());
    finger.Tap({540, 100});
    EXPECT_FALSE(view.IsOpened());
    Engine::Reset();
}

// --- the state machine below AnimatorView

struct Walker {
    std::vector<std::string> seen;
};
struct Step : SKAnimatorState<Walker> {
    using SKAnimatorState::SKAnimatorState;
    void Begin() override { Context().seen.push_back("begin " + Name()); }
    void Reason() override { Context().seen.push_back("reason"); }
    void Update(float, const AnimatorState&) override { Context().seen.push_back("update"); }
};
// Names no animator state, so the machine updates it without an animator; Bound waits for one to
// play Walking.
struct Free : Step {};
struct Bound : Step {
    Bound() : Step("Base Layer.Walking") {}
};

TEST(SKAnimatorStateMachine, UpdatesAStateOnlyWhileTheAnimatorPlaysIt) {
    Walker walker;
    // The animator is empty, so nothing ever plays Walking. The last argument names the state that
    // follows the first.
    SKAnimatorStateMachine<Walker> machine({}, walker, std::make_unique<Free>(), typeid(Bound));
    machine.AddState(std::make_unique<Bound>());
    machine.Update(0.1f);
    machine.Next();
    machine.Update(0.1f);
    machine.Next();  // there is no next state
    // The free state gets both calls in its update, the bound one only Reason. Its name is the
    // part after the layer, "Walking".
    EXPECT_EQ(walker.seen, (std::vector<std::string>{"begin Free", "reason", "update", "begin Walking", "reason"}));
    EXPECT_EQ(machine.CurrentState().AnimatorStateHash(), GenerateNameHash("Walking"));
    // Walker was never added as a state, so switching to it throws.
    EXPECT_THROW(machine.SwitchState(typeid(Walker)), Error);
}

}  // namespace
}  // namespace Corvane
