/*
 * Checks work that is queued for the main thread, work on worker threads, and the tasks that
 * report how either ended. The test's own thread plays the main thread: what is queued waits until
 * it calls Frame, which returns what the handlers said in that frame alone. Exceptions that reach
 * the logger are collected in logged.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <latch>
#include <thread>

#include "Engine/Engine.h"
#include "Engine/Loom.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

class LoomTest : public testing::Test {
protected:
    LoomTest() {
        DebugLogger::AddExceptionHandler([this](const std::exception& exception) { logged += exception.what(); });
    }
    ~LoomTest() override {
        Engine::Reset();
        // The handler added above holds this, so it must go before the fixture does.
        DebugLogger::Reset();
    }
    std::string Frame(float seconds = 1) {
        calls.clear();
        Engine::Frame(seconds);
        return calls;
    }
    auto Says(std::string text) {
        return [this, text] { calls += text; };
    }
    std::string calls, logged;
};

TEST_F(LoomTest, WhatIsQueuedRunsInTheNextFrameInOrder) {
    std::thread([&] {
        Loom::QueueOnMainThread(Says("a"));
        Loom::QueueOnMainThread([&] {
            // Queued while the frame runs, so it waits for the next one. The exception after it is
            // logged and doesn't keep b from running.
            Loom::QueueOnMainThread(Says("later"));
            throw Error("reported");
        });
        Loom::QueueOnMainThread(Says("b"));
    }).join();
    EXPECT_EQ(Frame(), "ab");
    EXPECT_EQ(logged, "reported");
    EXPECT_EQ(Frame(), "later");
}

TEST_F(LoomTest, DelaysFollowTheGameClock) {
    Loom::QueueOnMainThread(Says("late"), 2.5f);
    Loom::QueueOnMainThread(Says("now"), -1);
    const Task<bool> delay = Loom::Delay(2);
    EXPECT_EQ(Frame(), "now");
    // One second has passed. Ten more at scale 0 don't count, so the delay of 2 ends with the next
    // full frame and the 2.5 with the one after.
    Clock::SetTimeScale(0);
    EXPECT_EQ(Frame(10), "");
    Clock::SetTimeScale(1);
    EXPECT_FALSE(delay.IsCompleted());
    Frame();
    EXPECT_TRUE(delay.Result());
    EXPECT_EQ(Frame(), "late");
}

TEST_F(LoomTest, ConditionsAreAskedUntilTheyHold) {
    int asked = 0;
    const Task<bool> throws = Loom::Until([]() -> bool { throw Error("no"); });
    const Task<bool> third = Loom::Until([&] { return ++asked == 3; });
    const Task<bool> never = Loom::Until([&] { return false; });
    for (int i = 0; i < 5; i++) Frame();
    EXPECT_TRUE(throws.IsFaulted());
    EXPECT_TRUE(third.Result());
    EXPECT_EQ(asked, 3);
    // The condition that stays false is the one left; those that held or threw are gone from the
    // queue. Clear drops it without completing its task.
    EXPECT_EQ(Loom::QueuedItemCount(), 1);
    Loom::Clear();
    EXPECT_EQ(Loom::QueuedItemCount(), 0);
    EXPECT_FALSE(never.IsCompleted());
}

TEST_F(LoomTest, EightWorkersRunAtOnceAndTheCallerGoesOn) {
    std::latch eight(8), go(1), ended(20);
    std::atomic<int> running = 0, most = 0;
    for (int i = 0; i < 20; i++)
        Loom::RunAsync([&, i] {
            const int now = ++running;
            // Raises most to now unless another worker has set it higher. A failed exchange loads
            // the newer value into seen.
            for (int seen = most; now > seen && !most.compare_exchange_weak(seen, now);) {
            }
            // A latch must not be counted below zero, so just the first eight tasks count. They
            // hold their places until go opens.
            if (i < 8) eight.count_down();
            go.wait();
            running--;
            ended.count_down();
            if (i == 0) throw Error("a worker that throws frees its place");
        });
    eight.wait();
    // Reached while workers still wait for go, so RunAsync didn't wait for them. Eight are running
    // and twelve are queued.
    EXPECT_EQ(Loom::WorkCount(), 20);
    go.count_down();
    ended.wait();
    EXPECT_EQ(most, 8);
}

TEST_F(LoomTest, TasksChain) {
    const auto addOne = [](const Task<int>& task) { return task.Result() + 1; };
    const auto later = [](const Task<int>& task) {
        const TaskSource<int> source;
        // The value is read at once, but the result is set in a later frame. Then gives a task
        // that waits for this inner one: 1 becomes 2, and 20 after the frame.
        Loom::QueueOnMainThread([=, value = task.Result()] { source.SetResult(value * 10); });
        return source.GetTask();
    };
    const TaskSource<int> good, bad, cancelled;
    const Task<int> chained = good.GetTask().Then(addOne).Then(later);
    const Task<int> failed = bad.GetTask().Then(addOne), dropped = cancelled.GetTask().Then(addOne);
    const Task<void> throws = good.GetTask().Then([](const Task<int>&) { throw Error("in next"); });
    good.SetResult(1);
    EXPECT_FALSE(good.SetResult(5));
    bad.SetException(std::make_exception_ptr(Error("bad")));
    cancelled.SetCancelled();
    EXPECT_FALSE(chained.IsCompleted());
    Frame();
    EXPECT_EQ(chained.Result(), 20);
    EXPECT_THROW(failed.Result(), Error);
    EXPECT_TRUE(dropped.IsCancelled());
    EXPECT_TRUE(throws.IsFaulted());
    EXPECT_EQ(logged, "in next");
}

TEST_F(LoomTest, TaskHandlersHearOneOutcome) {
    const auto outcome = [&](auto end) {
        const TaskSource<> source;
        calls.clear();
        source.GetTask().Then(Says("success"), [&](const Error& error) { calls += error.what(); });
        // Finally calls its second handler first, and the other one for a fault but not for a
        // cancellation. No frame is needed: the handlers run within end.
        source.GetTask().Finally([&](const Error&) { calls += " fault"; }, Says(" finally"));
        end(source);
        return calls;
    };
    EXPECT_EQ(outcome([](auto& source) { source.SetResult(); }), "success finally");
    EXPECT_EQ(outcome([](auto& source) { source.SetException(std::make_exception_ptr(std::runtime_error("x"))); }),
              "x finally fault");
    EXPECT_EQ(outcome([](auto& source) { source.SetCancelled(); }), "Cancelled finally");
}

TEST_F(LoomTest, ContinuationsComeBackToTheMainThread) {
    const auto mainThread = std::this_thread::get_id();
    const TaskSource<int> source;
    const Task<int> returned = source.GetTask().ContinueOnMainThread([&](const Task<int>& task) {
        EXPECT_EQ(std::this_thread::get_id(), mainThread);
        calls += std::to_string(task.Result());
    });
    std::thread([&] { source.SetResult(7); }).join();
    EXPECT_FALSE(returned.IsCompleted());
    EXPECT_EQ(Frame(), "7");
    EXPECT_EQ(returned.Result(), 7);
}

}  // namespace
}  // namespace Corvane
