#include <gtest/gtest.h>

#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Tovrenn.Runtime/ui/StepList.h"

namespace Korrund {
namespace {

// Three steps. The second one runs the test's code once.
class Steps : public testing::Test {
protected:
    ~Steps() override { Engine::Reset(); }

    void Refresh() {
        list.Walk({[this] { walked += "a"; },
                   [this] {
                       walked += "b";
                       if (const auto once = std::exchange(second, {})) once();
                   },
                   [this] { walked += "c"; }});
    }

    StepList list{[this] { Refresh(); }};
    std::function<void()> second, resume;
    std::string walked;
};

TEST_F(Steps, WaitForAllTheirHoldersAndThenBeginAgain) {
    second = [this] { resume = list.Wait(); };
    Refresh();
    const auto other = list.Wait(StepList::After::Stay);
    Refresh();
    resume();
    resume();
    EXPECT_EQ(walked, "ab");
    other();
    EXPECT_EQ(walked, "ababc");
    list.Wait(StepList::After::Stay)();
    EXPECT_EQ(walked, "ababc");
}

TEST_F(Steps, NoneRunsTwiceForAnAnswerThatComesAtOnce) {
    second = [this] { list.Wait()(); };
    Refresh();
    Engine::Frame(0.02f);
    EXPECT_EQ(walked, "abc");
}

TEST_F(Steps, ADroppedAnswerDoesNotStopTheFollowingSteps) {
    second = [this] { resume = list.Wait(); };
    Refresh();
    resume = nullptr;
    Engine::Frame(0.02f);
    EXPECT_EQ(walked, "ababc");
}

TEST_F(Steps, ARefreshFromInsideComesAfterTheWalk) {
    second = [this] { Refresh(); };
    Refresh();
    Engine::Frame(0.02f);
    EXPECT_EQ(walked, "abcabc");
}

TEST_F(Steps, NoneCutsATapInTwo) {
    Input::Feed({.kind = InputEvent::Kind::Press});
    Engine::Frame(0.02f);
    Refresh();
    Engine::Frame(0.02f);
    EXPECT_EQ(walked, "");
    Input::Feed({.kind = InputEvent::Kind::Release});
    Engine::Frame(0.02f);
    EXPECT_EQ(walked, "abc");
}

}  // namespace
}  // namespace Korrund
