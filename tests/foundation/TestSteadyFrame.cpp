/*
 * Keeps a routine, operations, waiting callbacks and a component busy and checks that a hundred
 * frames allocate no memory once everything has settled.
 */
#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Loom.h"
#include "Engine/Scenes.h"
#include "bench/Allocations.h"
#include "tests/foundation/FoundationTest.h"

namespace Corvane {
namespace {

class Updates : public Component {
public:
    void Update() { updates++; }
    void LateUpdate() { updates++; }
    int updates = 0;
};

// Never ends; each round passes through three kinds of waiting.
Routine Ticks(int& ticks) {
    for (;; ticks++) {
        co_await NextFrame();
        co_await EndOfFrame();
        co_await Seconds(0.5);
    }
}

using SteadyFrameTest = FoundationTest;

TEST_F(SteadyFrameTest, AllocatesNothing) {
    int ticks = 0;
    const auto group = std::make_shared<Group>(Operations{std::make_shared<Work>(1000), std::make_shared<Work>(1)});
    const auto work = std::make_shared<Work>(1000);
    auto& component = Scenes::Persistent().AddObject("object").Add<Updates>();
    component.StartRoutine(Ticks(ticks));
    group->Run();
    work->Run();
    Loom::Until([] { return false; });
    Loom::QueueOnMainThread([] {}, 1000);
    // The first frames may still allocate, so they run before the count is taken.
    Frames(10);

    const std::size_t before = Allocations();
    Frames(100);
    EXPECT_EQ(Allocations(), before);
    EXPECT_GT(ticks, 20);
    // 110 frames with one Update and one LateUpdate each.
    EXPECT_EQ(component.updates, 220);
    EXPECT_EQ(work->steps, 111);
}

}  // namespace
}  // namespace Corvane
