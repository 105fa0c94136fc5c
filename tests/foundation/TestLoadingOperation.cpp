/*
 * Tests the life of loading operations: stepping, progress, completion, failure, cancelling,
 * priority and disposal, alone and nested in groups or stages. Run takes a first step at once and
 * frames take the others, while some tests call Step themselves to look at the state in between.
 * Handlers added with Then append to the string calls, so its text proves both that they ran and
 * in which order. Several tests let a handler release or dispose the very operation that is
 * calling it, which the stepping code has to survive.
 */
#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/foundation/InstantOperation.h"
#include "tests/foundation/FoundationTest.h"

namespace Corvane {
namespace {

using testing::HasSubstr;
using testing::StartsWith;

using LoadingOperationTest = FoundationTest;

TEST_F(LoadingOperationTest, AGroupIsDoneWithItsLastMember) {
    const auto quick = std::make_shared<Work>(1), slow = std::make_shared<Work>(2);
    const Owned<LoadingOperation> group = std::make_shared<Group>(Operations{quick, slow, std::make_shared<Work>(4)});
    group->Then(Says("a"), SaysError());
    group->Then(Says("b"));
    group->Run(Says("c"));
    // The group counts itself as a fourth share that stays 0 until it is done. After one step the
    // members stand at 1/1, 1/2 and 1/4, so the progress is 1.75 / 4.
    EXPECT_FLOAT_EQ(group->Progress(), (1 + 0.5f + 0.25f + 0) / 4);
    // Together with the step taken by Run this makes three steps, one too few for the member that
    // needs four.
    Frames(2);
    EXPECT_EQ(calls, "");
    Frames(1);
    EXPECT_EQ(calls, "abc");
    EXPECT_EQ(group->Progress(), 1);
    // A finished member is not stepped again while the group waits for the slower one.
    EXPECT_EQ(slow->steps, 2);
    // The group is already done, so the handler is called within Then.
    group->Then(Says("d"));
    EXPECT_EQ(calls, "abcd");
}

TEST_F(LoadingOperationTest, FailuresTravelUpwardsWithTheirPath) {
    const auto failing = std::make_shared<Work>(1, "no road");
    const Owned<LoadingOperation> outer =
        std::make_shared<Group>(Operations{std::make_shared<Group>(Operations{failing})});
    outer->Then(Says("success"), SaysError());
    outer->Run();
    Frames(3);
    // A group puts the name of the failed member before its text: the inner one makes "Work: no
    // road", the outer one adds "Group: ". The outermost group does not name itself.
    EXPECT_EQ(calls, "[Error : Group: Work: no road]");
    outer->Dispose();
    calls.clear();
    outer->Then(Says("success"), SaysError());
    EXPECT_EQ(calls, "[Error : Group: Work: no road]") << "also when all that it was made of is gone";
}

TEST_F(LoadingOperationTest, CancellingWinsOverAFaultAndDisposesOnce) {
    const auto failing = std::make_shared<Work>(1, "bad"), cancelled = std::make_shared<Work>(9);
    Owned<LoadingOperation> group = std::make_shared<Group>(Operations{failing, cancelled});
    group->Then(Says("success"), [&](const Error& error) {
        EXPECT_TRUE(dynamic_cast<const Cancelled*>(&error));
        calls += error.what();
    });
    failing->Step();
    EXPECT_TRUE(cancelled->Cancel());
    // Cancel returns false here because the operation has already ended with its fault.
    EXPECT_FALSE(failing->Cancel());
    EXPECT_FALSE(group->Step());
    // One member failed with "bad" and the other was cancelled; the group passes on the
    // cancellation, although the fault came first.
    EXPECT_EQ(calls, "Cancelled");
    group->Dispose();
    // Releasing the group after an explicit Dispose must not dispose the members again, hence the
    // counts of 1.
    group = nullptr;
    EXPECT_EQ(failing->disposals, 1);
    EXPECT_EQ(cancelled->disposals, 1);
}

TEST_F(LoadingOperationTest, AHandlerMayReleaseTheOperationThatCallsIt) {
    Owned<LoadingOperation> outer;
    const auto inner = std::make_shared<Work>(1);
    outer = std::make_shared<Group>(Operations{inner, std::make_shared<Work>(5)});
    outer->Then(Says("success"), SaysError());
    // This drops the owner of outer while outer->Step() is still on the call stack. The group is
    // unfinished, so its own handlers are told that it was cancelled.
    inner->Then([&] { outer = nullptr; });
    outer->Step();
    EXPECT_EQ(calls, "[Cancelled]");

    Owned<LoadingOperation> one = std::make_shared<Work>(1);
    // The first handler releases the operation, yet the list of handlers must outlive this so that
    // the second one is still called.
    one->Then([&] { one = nullptr; });
    one->Then(Says("still told"));
    one->Run();
    EXPECT_EQ(calls, "[Cancelled]still told");
}

TEST_F(LoadingOperationTest, AThrowingHandlerStopsNobodyElse) {
    const Owned<LoadingOperation> work = std::make_shared<Work>(1);
    work->Then([] { throw Error("oops"); });
    work->Then(Says("told"));
    work->Run(Says(" ended"));
    EXPECT_EQ(calls, "told ended");
    EXPECT_EQ(logged, "oops");
}

class Throws : public LoadingOperation {
    // A standard exception is used instead of Error, to show that stepping turns it into a failure
    // with the same text.
    void Update() override { throw std::out_of_range("index 7"); }
};

TEST_F(LoadingOperationTest, AStepThatThrowsFailsTheOperation) {
    const Owned<LoadingOperation> work = std::make_shared<Throws>();
    work->Then(Says("success"), SaysError());
    work->Run(Says("ended"));
    EXPECT_EQ(calls, "[Error : index 7]ended");
}

class Served : public LoadingOperation {
public:
    Served(std::string& log, std::string name, std::shared_ptr<LoadingOperation> below = nullptr)
        : log_(log), name_(std::move(name)) {
        if (below) AddDependantOperation(std::move(below));
    }
    void OnIncreasePriority() override { log_ += name_; }

private:
    // Held by reference, so the string passed in must outlive the operation.
    std::string& log_;
    std::string name_;
};

TEST_F(LoadingOperationTest, PriorityOnlyRisesInnermostFirst) {
    const auto inner = std::make_shared<Served>(calls, "i"), outer = std::make_shared<Served>(calls, "o", inner);
    inner->SetPriority(2);
    outer->SetPriority(1);
    outer->SetPriority(0.5f);
    // The first call raises inner and logs "i". The second raises outer to 1 and logs "o", but
    // leaves inner at its higher 2. The call with 0.5 would lower outer and is ignored.
    EXPECT_EQ(calls, "io");
    EXPECT_EQ(inner->Priority(), 2);
}

TEST_F(LoadingOperationTest, AResultIsHandedOverAtTheFirstStep) {
    Owned<InstantOperation<std::string>> instant = std::make_shared<InstantOperation<std::string>>("x");
    instant->Then([&](const std::string& result) {
        // The result is a reference and is read after this Dispose, so it must stay valid until
        // the handler returns; only afterwards does Result() give an empty string.
        instant->Dispose();
        calls += result;
    });
    EXPECT_EQ(calls, "");
    instant->Run();
    EXPECT_EQ(calls, "x");
    EXPECT_EQ(instant->Result(), "");
}

// The operation is taken by value so that the coroutine keeps it alive while suspended; calls is a
// reference and must outlive the routine.
Routine Awaits(std::shared_ptr<LoadingOperation> operation, std::string& calls) {
    const bool succeeded = co_await *operation;
    calls += succeeded ? "good" : operation->ErrorText();
    calls += " " + std::to_string(Clock::FrameCount());
}

TEST_F(LoadingOperationTest, RoutinesWaitForOperations) {
    const auto owner = std::make_shared<Work>(1);
    const auto waitFor = [&](std::shared_ptr<LoadingOperation> operation) {
        calls.clear();
        owner->StartRoutine(Awaits(std::move(operation), calls));
        Frames(5);
        return calls;
    };
    EXPECT_EQ(waitFor(std::make_shared<Work>(1)), "good 0");
    // Each waitFor runs 5 frames, so this one starts at frame 5: its steps fall on frames 5, 6 and
    // 7. The next starts at frame 10 and fails with its second step at 11.
    EXPECT_EQ(waitFor(std::make_shared<Work>(3)), "good 7");
    EXPECT_EQ(waitFor(std::make_shared<Work>(2, "bad")), "bad 11");
    const auto slow = std::make_shared<Work>(2);
    owner->StartRoutine(Awaits(slow, calls));
    owner->Dispose();
    Frames(5);
    // Disposing the owner ends the waiting routine, so the old text stays, but the awaited
    // operation goes on to its end by itself.
    EXPECT_EQ(calls, "bad 11") << "a routine ends with its operation";
    EXPECT_TRUE(slow->Done());
}

class Download : public Work, public IDownload {
public:
    explicit Download(std::uint64_t size) : Work(2), size_(size) {}
    std::uint64_t TotalSize() const override { return size_; }
    // All or nothing: the size counts as downloaded only once the operation is done.
    std::uint64_t TotalDownloaded() const override { return DownloadDone() ? size_ : 0; }
    bool DownloadDone() const override { return Done(); }

private:
    std::uint64_t size_;
};

TEST_F(LoadingOperationTest, StagesFollowOneAnother) {
    const auto a = std::make_shared<Work>(1), c = std::make_shared<Work>(1);
    const auto b = std::make_shared<Download>(500), cached = std::make_shared<Download>(70);
    cached->Cancel();
    const Owned<CompoundLoader> loader = std::make_shared<CompoundLoader>(CompoundLoader::Stages{{a, b}, {c}});
    loader->onProgress = [&] { calls += std::to_string(loader->CurrentState()); };
    EXPECT_EQ(loader->TotalToDownload(), 500u);
    loader->Step();
    EXPECT_EQ(loader->TotalDownloaded(), 0u);
    loader->Step();
    EXPECT_EQ(loader->TotalDownloaded(), 500u);
    // The second step finishes b and with it the first stage; the next stage is not touched before
    // the third step.
    EXPECT_EQ(c->steps, 0);
    EXPECT_TRUE(loader->Step());
    EXPECT_FALSE(loader->Step());
    // Steps one and two report stage 0 and the third reports stage 1. The fourth only finds
    // everything done and reports nothing.
    EXPECT_EQ(calls, "001");
    EXPECT_EQ(loader->Progress(), 1);
}

TEST_F(LoadingOperationTest, LoadersTimeOutInRealTime) {
    // Game time stands still, so the timeout below can only come from real time.
    Clock::SetTimeScale(0);
    const Owned<CompoundLoader> loader =
        std::make_shared<CompoundLoader>(CompoundLoader::Stages{{std::make_shared<Work>(100)}}, 5);
    loader->Then(Says("success"), SaysError());
    Frames(1);
    loader->Run();
    Frames(5);
    EXPECT_EQ(calls, "");
    Frames(3);
    EXPECT_THAT(
        calls,
        StartsWith("[Error : Coumpound Loader Timeout after 5 : Corvane::CompoundLoader, Done: False\nProgress: "));
    EXPECT_THAT(logged, StartsWith("Coumpound Loader Timeout after 5 : "));
    EXPECT_THAT(logged, HasSubstr("IsCancelled False\nDependencies:\nCorvane::Work, Done: False\n"));
}

}  // namespace
}  // namespace Corvane
