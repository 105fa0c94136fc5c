/*
 * Plays small state tables written as XML on an animator and checks what happens to objects,
 * states and listeners. The fixture puts the animator on "root", with "board" below it as the part
 * that the tables move, and Use writes a table into a folder of this process and hands it to the
 * animator. Time passes through Engine::Frame or Advance. Components and hooks report to the
 * shared list told, which the fixture empties before each test.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

std::vector<std::string> told;

class Listener : public Component {
public:
    void Ring(std::string what) { told.push_back("ring " + what); }
    MESSAGES(Ring)
};

class Follower : public AnimatorHook {
public:
    std::string name;
    void OnStateEnter(Animator&, const AnimatorState&, int) override { told.push_back("enter " + name); }
    void OnStateExit(Animator&, const AnimatorState&, int) override { told.push_back("exit " + name); }
};
// Lets a state in a table hold a Follower element, whose name attribute fills the field of that
// name.
ELEMENT(Follower).Value("name", &Follower::name);

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        SceneFiles::SetFolder(folder);
        told.clear();
    }
    ~AnimatorTest() override {
        Engine::Reset();
        std::filesystem::remove_all(folder);
    }
    // Each call takes a new file name, and count goes up before SetTable runs, so a table that
    // fails to load uses up its number too.
    void Use(const std::string& xml) {
        const std::string name = "table" + std::to_string(count++);
        WriteFile(folder / "animators" / (name + ".xml"), xml);
        animator.SetTable(name);
    }
    std::string Playing() const {
        for (const char* name : {"Idle", "Hit", "Gone"})
            if (animator.State().nameHash == GenerateNameHash(name)) return name;
        return "nothing";
    }
    int count = 0;
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("mirevale-animators-" + std::to_string(getpid()));
    SceneObject& root = Scenes::Persistent().AddObject("root");
    SceneObject& board = root.AddChild("board");
    Animator& animator = root.Add<Animator>();
};

TEST_F(AnimatorTest, MovesPartsOneMotionAfterTheOther) {
    for (int i = 0; i < 3; i++) board.AddChild("star");
    Use(R"(<animator><state name="Idle">
        <move part="board" rotate="-2 1" seconds="1" ease="Linear"/>
        <move part="board" rotate="0" start="1" seconds="1" ease="Linear"/>
        <move part="board missing" y="40 0" start="1" seconds="1" ease="Linear"/>
        <move each="board" alpha="0 1" start="1" seconds="0.5" apart="0.1" ease="Linear"/>
    </state></animator>)");
    // The remainder brings the angle into the range from -180 to 180, so that 358 compares as -2.
    const auto angle = [&] { return std::remainder(board.Place().LocalRotation().Angles().z, 360); };
    EXPECT_NEAR(angle(), -2, 0.01);
    EXPECT_EQ(board.Place().Shift().y, 40);  // placed at the start of its movement while it waits
    Engine::Frame(1);
    EXPECT_NEAR(angle(), 1, 0.01);
    // This is 1.5 seconds in. The second rotation gives no angle to begin with and goes on from 1,
    // so halfway it is at 0.5, as y is halfway from 40 to 0. The third star begins two steps of
    // 0.1 later, at 1.2, and has done 0.3 of its 0.5 seconds, hence alpha 0.6.
    Engine::Frame(0.5f);
    EXPECT_NEAR(angle(), 0.5, 0.01);
    EXPECT_EQ(board.Place().Shift().y, 20);
    EXPECT_EQ(board.Place().LocalPosition().y, 0);
    EXPECT_NEAR(board.Child(2).Get<CanvasGroup>()->alpha, 0.6f, 0.01f);
    Engine::Frame(5);
    EXPECT_NEAR(angle(), 0, 0.01);
}

TEST_F(AnimatorTest, ChangesStatesAndNotifiesItsListeners) {
    root.Add<Listener>();
    Use(R"(<animator>
        <parameter name="hit"/><parameter name="lives" kind="Integer" value="2"/>
        <state name="Idle" seconds="1" loops="true">
            <call at="0.5" message="Ring" with="bell"/><go to="Hit" when="hit"/><Follower name="idle"/>
        </state>
        <state name="Hit" seconds="0.5"><go to="Idle" atEnd="true"/></state>
        <state name="Gone"/>
        <go to="Gone" when="lives&lt;1 !hit"/>
    </animator>)");
    // Two seconds of a looping state of one second pass the call twice, at 0.5 and 1.5. The loop
    // does not enter the state anew.
    for (int i = 0; i < 4; i++) Engine::Frame(0.5f);
    EXPECT_THAT(told, ElementsAre("enter idle", "ring bell", "ring bell"));
    animator.SetTrigger(GenerateNameHash("hit"));
    // Advancing by 0 examines the transitions without letting time pass.
    animator.Advance(0);
    EXPECT_EQ(Playing(), "Hit");
    EXPECT_EQ(told.back(), "exit idle");
    Engine::Frame(0.6f);
    EXPECT_EQ(Playing(), "Idle");  // the trigger was used up
    // With no life left and the trigger unset, the transition written outside the states applies,
    // though Idle does not list it.
    animator.SetInteger(GenerateNameHash("lives"), 0);
    animator.Advance(0);
    EXPECT_EQ(Playing(), "Gone");
    // Switching the object off and on begins again with Idle, the first state of the table.
    root.SetActive(false);
    root.SetActive(true);
    EXPECT_EQ(Playing(), "Idle");
    animator.Play(GenerateNameHash("Hit"), 0, 1);
    EXPECT_EQ(animator.State().normalizedTime, 1);
    EXPECT_FALSE(animator.HasState(GenerateNameHash("Hit"), 1));
}

TEST_F(AnimatorTest, AFaultyTableNamesTheLine) {
    for (const auto& [xml, what] :
         {std::pair{"<animator>\n<state name='A'><move width='1'/></state></animator>", "width"},
          {"<animator>\n<state name='A'><move x='left'/></state></animator>", "numbers"},
          {"<animator>\n<state name='A'><go to='A' when='b'/></state></animator>", "parameter b"},
          {"<animator>\n<state name='A'><Nothing/></state></animator>", "hook Nothing"}})
        EXPECT_THAT([&] { Use(xml); }, ThrowsMessage<Error>(AllOf(HasSubstr(".xml:2"), HasSubstr(what))));
    // The faulty tables above have already raised count, so it holds the number that the next Use
    // takes, and this table names itself.
    const std::string itself = "<animator like='table" + std::to_string(count) + "'/>";
    EXPECT_THAT([&] { Use(itself); }, ThrowsMessage<Error>(HasSubstr("leads back to itself")));
}

TEST_F(AnimatorTest, ClipsPlayAlone) {
    WriteFile(
        folder / "animators/Bar.xml",
        "<animator><state name='grow'><move part='board' scale='1 3' seconds='1' ease='Linear'/></state></animator>");
    auto& player = root.Add<ClipPlayer>();
    // A clip is found by the file name of its table and the name of the state.
    player.Add(AnimationClip::Find("Bar/grow"), "grow");
    EXPECT_FALSE(player.Play("shrink"));
    EXPECT_TRUE(player.Play("grow"));
    // Halfway from 1 to 3 the scale is 2. After 1.5 seconds the clip is over and leaves its last
    // value in place.
    Engine::Frame(0.5f);
    EXPECT_EQ(board.Place().LocalScale().x, 2);
    Engine::Frame(1);
    EXPECT_EQ(board.Place().LocalScale().x, 3);
    EXPECT_FALSE(player.Playing());
    (*player.Find("grow"))->Sample(board.AddChild("other"), 0);  // has no board, so nothing happens
}

}  // namespace
}  // namespace Corvane
