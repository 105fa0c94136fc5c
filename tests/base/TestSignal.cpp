#include <gtest/gtest.h>

#include "base/Signal.h"

namespace Corvane {
namespace {

TEST(Signal, SubscribersMayLeaveAndJoinDuringACall) {
    auto signal = std::make_unique<Signal<int>>();
    std::string calls;
    Subscription second, late;
    Subscription first = signal->Connect([&](int) {
        calls += "1";
        second.End();
        late = signal->Connect([&](int) { calls += "L"; });
    });
    second = signal->Connect([&](int) { calls += "2"; });
    Subscription third = signal->Connect([&](int) { calls += "3"; });
    (*signal)(0);
    EXPECT_EQ(calls, "13");
    first.End();
    (*signal)(0);
    EXPECT_EQ(calls, "133L");
}

TEST(Signal, MayBeDestroyedByItsOwnSubscriber) {
    auto signal = std::make_unique<Signal<>>();
    int calls = 0;
    const Subscription one = signal->Connect([&] {
        calls++;
        signal.reset();
    });
    const Subscription two = signal->Connect([&] { calls++; });
    (*signal)();
    EXPECT_EQ(calls, 2);
}

}  // namespace
}  // namespace Corvane
