#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

#include "Engine/Ref.h"

namespace Corvane {

class Component;
class Routine;

namespace detail {

enum class WaitKind : unsigned char { NextFrame, EndOfFrame, GameTime, RealTime, Condition, Call };

// A routine and the routines that it waits for: only the innermost is resumed.
struct RoutineRun : std::enable_shared_from_this<RoutineRun> {
    Ref<Component> owner;
    std::coroutine_handle<> outermost, innermost;
    WaitKind wait = WaitKind::NextFrame;
    double until = 0;
    int frame = 0;  // frame in which the wait began: it ends in a later one
    std::function<bool()> condition;
    std::function<bool()> goesOn;  // evaluated before each step; the routine ends when it returns false
    bool running = false, called = false, ended = false;

    bool Due(bool endOfFrame) const;
    void Resume();
    void Stop();
    void Free();
    ~RoutineRun() { Free(); }
};

// Lets a routine wait for a callback: being called continues it. Does nothing once the routine has ended.
class Waker {
public:
    explicit Waker(RoutineRun& run) : run_(run.weak_from_this()) { run.wait = WaitKind::Call; }
    void operator()() const;

private:
    std::weak_ptr<RoutineRun> run_;
};

struct Wait {
    Wait(WaitKind kind, double seconds) : kind(kind), seconds(seconds) {}
    Wait(std::function<bool()> condition) : kind(WaitKind::Condition), condition(std::move(condition)) {}
    WaitKind kind;
    double seconds = 0;
    std::function<bool()> condition;

    bool await_ready() const { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) {
        Begin(*handle.promise().run);
    }
    void await_resume() const {}

private:
    void Begin(RoutineRun& run);
};

}  // namespace detail

// What a routine can wait for, besides a Reply. (Each has a constructor: g++ 12 destroys some unnamed aggregates in a
// co_await twice. For the same reason records and lambdas that own something get a name on the line above the co_await,
// and texts are put together on the line below it.)
struct NextFrame : detail::Wait {
    NextFrame() : Wait(detail::WaitKind::NextFrame, 0) {}
};
struct EndOfFrame : detail::Wait {  // continues after this frame was drawn
    EndOfFrame() : Wait(detail::WaitKind::EndOfFrame, 0) {}
};
struct Seconds : detail::Wait {  // of game time
    explicit Seconds(double seconds) : Wait(detail::WaitKind::GameTime, seconds) {}
};
struct RealSeconds : detail::Wait {
    explicit RealSeconds(double seconds) : Wait(detail::WaitKind::RealTime, seconds) {}
};
struct Until : detail::Wait {  // the condition is evaluated once a frame, from the next one on
    explicit Until(std::function<bool()> condition) : Wait(std::move(condition)) {}
};

// Waiting work written as a coroutine, stepped once a frame by the component that started it. Write it as a member or
// free function that takes its parameters by value, never as a lambda with captures. `co_await Other()` runs another
// routine and goes on when it has ended; what that one throws comes out of the co_await.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    struct promise_type {
        detail::RoutineRun* run = nullptr;
        std::coroutine_handle<> waiting;  // the routine that waits for this one
        std::exception_ptr error;

        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        struct Final {
            bool await_ready() const noexcept { return false; }
            std::coroutine_handle<> await_suspend(Handle handle) const noexcept;
            void await_resume() const noexcept {}
        };
        Final final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
    };

    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (handle_) handle_.destroy();
    }

    // Waiting for another routine.
    bool await_ready() const { return false; }
    std::coroutine_handle<> await_suspend(Handle caller);
    void await_resume() const {
        if (handle_.promise().error) std::rethrow_exception(handle_.promise().error);
    }

private:
    friend class Routines;
    explicit Routine(Handle handle) : handle_(handle) {}
    Handle handle_;
};

// The result of StartRoutine(), for stopping the routine.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<detail::RoutineRun> run) : run_(std::move(run)) {}

    bool Running() const { return run_ && !run_->ended; }
    void Stop() {
        if (run_) run_->Stop();
    }

private:
    std::shared_ptr<detail::RoutineRun> run_;
};

// The scheduler behind Component::StartRoutine.
class Routines {
public:
    // With `goesOn`, the routine is stepped only while that holds.
    static RoutineHandle Start(Component& owner, Routine routine, std::function<bool()> goesOn = {});
    static void StopAll(Component& owner);
    static void Step(bool endOfFrame);
    static void Reset();
};

}  // namespace Corvane
