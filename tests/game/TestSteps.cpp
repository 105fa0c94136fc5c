/*
 * Checks that a script of steps is read line by line and then carried out over the frames of the
 * engine, one step after the other. Run starts a StepsRunner and gives it its first frames; the
 * tests run the later ones themselves, to look at the state in between. The list `noted` is
 * shared: the note step overwrites it, the touched elements add to it, and Run clears it.
 */
#include <gmock/gmock.h>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Engine.h"
#include "Engine/Input/PointerEvent.h"
#include "Engine/Scenes.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "game/StepsRunner.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

std::vector<std::string> noted;

Routine Note(Step step) {
    noted = step.words;
    co_return;
}
STEP("note", 0, 3, Note)

TEST(Steps, AreReadLineByLine) {
    const std::vector<Step> steps = ParseSteps("# a comment\n\n  note one \"two \\\"2\\\" words\"  \r\nsleep 1");
    ASSERT_EQ(steps.size(), 2u);
    EXPECT_EQ(steps[0].line, 3);
    EXPECT_THAT(steps[0].words, ElementsAre("one", "two \"2\" words"));
    EXPECT_EQ(steps[0].rest, "one \"two \\\"2\\\" words\"");
    EXPECT_EQ(steps[1].text, "sleep 1");

    for (const char* wrong : {"note\njump high", "note\nsleep", "note\nnote \"open"}) try {
            ParseSteps(wrong);
            ADD_FAILURE() << wrong;
        } catch (const Error& error) {
            EXPECT_THAT(error.what(), testing::StartsWith("line 2: ")) << wrong;
        }
}

class Runner : public testing::Test {
protected:
    // A logged exception ends the program, so one from an earlier test mustn't stay in the logger.
    ~Runner() override {
        Engine::Reset();
        DebugLogger::Reset();
    }
    // The exit status after this number of frames of a quarter of a second; -1 if the game is still running.
    int Run(const char* text, int frames) {
        noted.clear();
        StepsRunner& runner = root.AddChild("steps").Add<StepsRunner>("test", ParseSteps(text));
        while (frames-- && !Engine::QuitRequested()) Engine::Frame(0.25f);
        return Engine::QuitRequested() ? runner.Status() : -1;
    }
    SceneObject& root = Scenes::Persistent().AddObject("root");
};

TEST_F(Runner, DoesOneStepAfterTheOther) {
    // Three frames make 0.75 seconds, which is short of the sleep; the three below bring it to
    // 1.5.
    EXPECT_EQ(Run("sleep 1\nnote done\nquit", 3), -1);
    EXPECT_THAT(noted, ElementsAre());
    for (int frame = 0; frame < 3; frame++) Engine::Frame(0.25f);
    EXPECT_THAT(noted, ElementsAre("done"));
    EXPECT_TRUE(Engine::QuitRequested());
}

TEST_F(Runner, WaitsForAnObjectThatTakesInput) {
    SceneObject& popup = root.AddChild("Popup");
    popup.SetActive(false);
    EXPECT_EQ(Run("wait Popup\nnote open", 5), -1);
    EXPECT_THAT(noted, ElementsAre());
    popup.SetActive(true);
    for (int frame = 0; frame < 2; frame++) Engine::Frame(0.25f);
    EXPECT_THAT(noted, ElementsAre("open"));
}

class Touched : public Component {
public:
    // Both elements are called "card", so the name of the view above tells them apart.
    void OnPointerClick(PointerEvent&) { noted.push_back("tap " + Object().Parent()->Name()); }
    void OnBeginDrag(PointerEvent&) {}
    void OnDrop(PointerEvent& event) {
        noted.push_back(event.drag->Parent()->Name() + " on " + Object().Parent()->Name());
    }
};

// Two views both have an element "card"; a cover above them closes after a while.
TEST_F(Runner, TouchesWhatAPlayerCouldTouch) {
    root.Add<Canvas>();
    for (const char* name : {"Left", "Right"}) {
        SceneObject& view = root.AddChild(name);
        view.Place().SetAnchoredPosition({name[0] == 'L' ? -200.0f : 200.0f, 0});
        SceneObject& card = view.AddChild("card");
        card.Place().Fill();
        card.Add<Panel>();
        card.Add<Touched>();
    }
    // Added last and larger than both views, so it takes the touches until it is switched off.
    SceneObject& cover = root.AddChild("cover");
    cover.Place().SetSize({1000, 1000});
    cover.Add<Panel>();
    // The path Right/card picks one of the two cards, while the bare name finds the first, that of
    // Left. The tap at 340,960 gives a place on the screen, where Left's card lies.
    EXPECT_EQ(Run("tap Right/card\ndrag card to Right/card in 0.5\ntap 340,960", 5), -1);
    EXPECT_THAT(noted, ElementsAre());
    cover.SetActive(false);
    for (int frame = 0; frame < 12; frame++) Engine::Frame(0.25f);
    EXPECT_THAT(noted, ElementsAre("tap Right", "Left on Right", "tap Left"));
}

TEST_F(Runner, EndsTheProgramWhenAStepFails) {
    // 119 frames make 29.75 seconds, in which the step still waits; 4 more pass 30, and it gives
    // up with status 1.
    EXPECT_EQ(Run("wait Nothing\nnote never", 119), -1);
    for (int frame = 0; frame < 4; frame++) Engine::Frame(0.25f);
    EXPECT_EQ(root.GetInChildren<StepsRunner>()->Status(), 1);
    EXPECT_THAT(noted, ElementsAre());
}

TEST_F(Runner, EndsTheProgramOnAnUnhandledException) {
    EXPECT_EQ(Run("sleep 1\nnote never", 1), -1);
    DebugLogger::LogException(Error("from somewhere"));
    Engine::Frame(0.25f);
    EXPECT_EQ(root.GetInChildren<StepsRunner>()->Status(), 1);
    // Two seconds would end the sleep, so the note would show if the runner went on after the
    // exception.
    Engine::Frame(2);
    EXPECT_THAT(noted, ElementsAre());
}

}  // namespace
}  // namespace Korrund
