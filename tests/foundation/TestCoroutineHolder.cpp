/*
 * Tests how CoroutineHolder runs shared operations and coroutines, frame by frame. A test starts
 * some work, moves it on with Frames, then reads the fixture's strings calls and logged to see
 * which callbacks ran and in what order. These strings gather text during a test, so a later
 * expectation includes what earlier steps wrote. The last test records focus, pause and destroy
 * notices in the same way.
 */
#include "Corvane.Runtime/foundation/ApplicationFocusDelegate.h"
#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Scenes.h"
#include "tests/foundation/FoundationTest.h"

namespace Corvane {
namespace {

using CoroutineHolderTest = FoundationTest;

TEST_F(CoroutineHolderTest, AnOperationRunsOnceForAllItsCallers) {
    const auto work = std::make_shared<Work>(3);
    work->Run(Says("a"));
    // The operation is already finished when this callback runs, so the nested request is answered
    // at once and " again" lands before "b".
    work->Run([&] { CoroutineHolder::ExecuteOperation(work, Says(" again")); });
    work->Run(Says("b"));
    Frames(1);
    // Run takes the first step itself and the frame takes the second. The three callers share
    // these steps, otherwise the count would be higher.
    EXPECT_EQ(work->steps, 2);
    Frames(5);
    EXPECT_EQ(work->steps, 3);
    EXPECT_EQ(calls, "a againb");
    CoroutineHolder::ExecuteOperation(std::shared_ptr<LoadingOperation>(), Says(" nothing"));
    EXPECT_EQ(calls, "a againb nothing");
}

Routine CountFrames(int& frames) {
    for (;;) {
        frames++;
        co_await NextFrame();
    }
}

TEST_F(CoroutineHolderTest, WorkIsDroppedWhenItsCheckNoLongerHolds) {
    const auto work = std::make_shared<Work>(9);
    int frames = 0, left = 3;
    // The check is asked before a step: 0, 1 and 2 pass and 3 fails, so the work stops after 3 of
    // its 9 steps and "done" is not said.
    CoroutineHolder::ExecuteOperation(work, Says("done"), {"Test.Left", [&] { return work->steps < 3; }});
    // The counter lets 3, 2 and 1 pass and refuses at 0, which gives three counted frames from an
    // endless routine.
    CoroutineHolder::ExecuteOperation(CountFrames(frames), Says("done"), {"Test.Left", [&] { return left-- > 0; }});
    testing::internal::CaptureStderr();
    Frames(6);
    EXPECT_THAT(testing::internal::GetCapturedStderr(),
                testing::MatchesRegex("(log: Coroutine aborted from Test.Left  \\[.+\\]\n){2}"));
    EXPECT_EQ(work->steps, 3);
    EXPECT_EQ(frames, 3);
    EXPECT_EQ(calls, "");
    work->Run();
    EXPECT_EQ(work->steps, 4) << "it can be taken up again";
}

Routine ThrowsLater() {
    co_await NextFrame();
    throw Error("lost the thread");
}

TEST_F(CoroutineHolderTest, ARoutineThatThrowsIsReportedAndEnds) {
    CoroutineHolder::ExecuteOperation(ThrowsLater(), Says("ended"));
    Frames(2);
    EXPECT_EQ(logged, "lost the thread");
    EXPECT_EQ(calls, "ended");
}

TEST_F(CoroutineHolderTest, YieldCallsBackAfterTheWait) {
    CoroutineHolder::Yield(Seconds(2), Says("now"));
    Frames(1);
    EXPECT_EQ(calls, "");
    Frames(1);
    EXPECT_EQ(calls, "now");
}

TEST_F(CoroutineHolderTest, NoticesOfTheSystemReachPlainObjects) {
    SceneObject& object = Scenes::Persistent().AddObject("FocusDelegate");
    auto& notices = object.Add<ApplicationFocusDelegate>();
    Subscriptions all;
    all += notices.onApplicationFocus.Connect([&](bool focused) { calls += focused ? "focus " : "blur "; });
    all += notices.onApplicationPause.Connect([&](bool paused) { calls += paused ? "pause " : "resume "; });
    all += notices.onDestroy.Connect(Says("gone"));
    Engine::Focus(false);
    Engine::Pause(true);
    Engine::Pause(false);
    Engine::Focus(true);
    object.Destroy();
    Frames(1);
    EXPECT_EQ(calls, "blur pause resume focus gone");
}

}  // namespace
}  // namespace Corvane
