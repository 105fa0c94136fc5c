/*
 * Steps the coroutines that components start. Start takes the coroutine over from its Routine,
 * lists it in the scheduler and runs it to its first wait; each wait records in the shared
 * RoutineRun what must happen before it goes on. Step then resumes the runs that are due, while a
 * Waker resumes one straight from a callback. A stopped run is freed at once unless it is
 * executing, and leaves the list at the end of a pass.
 */
#include "Engine/Routine.h"

#include <vector>

#include "Engine/Component.h"
#include "Engine/Engine.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

struct {
    std::vector<std::shared_ptr<detail::RoutineRun>> runs;  // in order of their start
} scheduler;

}  // namespace

namespace detail {

bool RoutineRun::Due(bool endOfFrame) const {
    // The two passes of a frame share no waits: the late one resumes EndOfFrame alone, and the
    // normal one all other kinds.
    if (endOfFrame || wait == WaitKind::EndOfFrame) return endOfFrame && wait == WaitKind::EndOfFrame;
    // Seconds(0) begun in frame 7 therefore goes on in frame 8 at the earliest.
    if (Clock::FrameCount() == frame) return false;
    switch (wait) {
        case WaitKind::GameTime:
            return Clock::Time() >= until;
        case WaitKind::RealTime:
            return Clock::RealTime() >= until;
        case WaitKind::Condition:
            return condition();
        case WaitKind::Call:
            return false;
        default:
            return true;
    }
}

void RoutineRun::Resume() {
    if (goesOn && !goesOn()) return Stop();
    running = true;
    do {
        called = false;
        innermost.resume();
    } while (called && !ended);  // loops when the callback came at once
    running = false;
    if (outermost.done()) {
        ended = true;
        // Errors of inner routines come out of their co_await; what reaches the outermost one has
        // no caller left and is logged.
        if (const std::exception_ptr thrown = Routine::Handle::from_address(outermost.address()).promise().error) {
            try {
                std::rethrow_exception(thrown);
            } catch (const std::exception& exception) {
                DebugLogger::LogException(exception);
            }
        }
    }
    if (ended) Free();
}

void RoutineRun::Stop() {
    ended = true;
    if (!running) Free();  // a routine that stops itself runs on to its next wait
}

void RoutineRun::Free() {
    condition = nullptr;
    goesOn = nullptr;
    // Destroying the outermost frame also destroys the Routine objects in it, which own the frames
    // of the inner ones. The handle is cleared first, so a second Free() finds nothing.
    if (const auto handle = std::exchange(outermost, nullptr)) handle.destroy();
}

void Waker::operator()() const {
    const std::shared_ptr<RoutineRun> run = run_.lock();
    // A callback counts once: the next line changes the wait, so a second call returns here.
    if (!run || run->ended || run->wait != WaitKind::Call) return;
    run->wait = WaitKind::NextFrame;
    if (run->running)
        run->called = true;
    else
        run->Resume();
}

void Wait::Begin(RoutineRun& run) {
    run.wait = kind;
    run.frame = Clock::FrameCount();
    // An empty condition is assigned too when an old one is left, which releases what that one
    // captured.
    if (condition || run.condition) run.condition = std::move(condition);
    if (kind == WaitKind::GameTime) run.until = Clock::Time() + seconds;
    if (kind == WaitKind::RealTime) run.until = Clock::RealTime() + seconds;
}

}  // namespace detail

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Handle handle) const noexcept {
    promise_type& promise = handle.promise();
    // With no caller this was the outermost routine, and control returns to Resume(), which finds
    // it done.
    if (!promise.waiting) return std::noop_coroutine();
    promise.run->innermost = promise.waiting;
    return promise.waiting;
}

std::coroutine_handle<> Routine::await_suspend(Handle caller) {
    handle_.promise().run = caller.promise().run;
    handle_.promise().waiting = caller;
    // From now on a step goes straight to the inner routine, which starts within the current step.
    handle_.promise().run->innermost = handle_;
    return handle_;
}

RoutineHandle Routines::Start(Component& owner, Routine routine, std::function<bool()> goesOn) {
    owner.hasRoutines_ = true;
    auto run = std::make_shared<detail::RoutineRun>();
    const Routine::Handle handle = std::exchange(routine.handle_, nullptr);
    handle.promise().run = run.get();
    run->owner = &owner;
    run->goesOn = std::move(goesOn);
    run->outermost = run->innermost = handle;
    // Listed before the first step, so that StopAll() finds it even when called from there.
    scheduler.runs.push_back(run);
    run->Resume();
    return RoutineHandle(std::move(run));
}

void Routines::StopAll(Component& owner) {
    if (!std::exchange(owner.hasRoutines_, false)) return;
    for (std::size_t i = 0; i < scheduler.runs.size(); i++) {
        // Held by a copy and found by index, because stopping destroys the routine's locals, whose
        // destructors could start another and move the list.
        const std::shared_ptr<detail::RoutineRun> run = scheduler.runs[i];
        if (run->owner == &owner) run->Stop();
    }
}

void Routines::Step(bool endOfFrame) {
    // Routines started during this pass have already had their first step and are left for the
    // next pass.
    const std::size_t count = scheduler.runs.size();
    for (std::size_t i = 0; i < count; i++) {
        // the reference stays valid: runs are erased only at the end of this pass
        detail::RoutineRun& run = *scheduler.runs[i];
        if (run.ended || run.running) continue;
        try {
            if (run.Due(endOfFrame)) run.Resume();
        } catch (const std::exception& exception) {  // thrown by a condition
            DebugLogger::LogException(exception);
            run.Stop();
        }
    }
    std::erase_if(scheduler.runs, [](const auto& run) { return run->ended && !run->running; });
}

void Routines::Reset() {
    for (const auto& run : std::exchange(scheduler.runs, {})) run->Stop();
}

}  // namespace Corvane
