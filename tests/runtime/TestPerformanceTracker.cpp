/*
 * Feeds the tracker three frames of known length and checks its counts before and after a restart.
 */
#include <gtest/gtest.h>

#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Runtime/core/PerformanceTracker.h"

namespace Korrund {
namespace {

TEST(PerformanceTracker, CountsSlowAndFrozenFrames) {
    auto& tracker = Scenes::Persistent().AddObject("session").Add<PerformanceTracker>();
    // The limits are inclusive: 0.04 is already slow, and 0.5 counts as both slow and frozen.
    for (const float seconds : {0.039f, 0.04f, 0.5f}) Engine::Frame(seconds);
    EXPECT_EQ(tracker.FrameCount(), 3u);
    EXPECT_EQ(tracker.SlowFrames(), 2u);
    EXPECT_EQ(tracker.FrozenFrames(), 1u);
    tracker.StartTracking({});
    EXPECT_EQ(tracker.FrameCount() + tracker.SlowFrames() + tracker.FrozenFrames(), 0u);
    Engine::Reset();
}

}  // namespace
}  // namespace Korrund
