/*
 * Ends tasks and runs what waits for them. OnEnd stores a continuation while the task is pending;
 * End takes the stored ones and runs them on its own thread. Because of the mutex a continuation
 * is either found by End or run at once by OnEnd, never lost. A caller of End must have won Claim
 * before.
 */
#include "Engine/Task.h"

#include "Engine/Loom.h"
#include "base/DebugLogger.h"

namespace Corvane::detail {

void TaskState::ThrowUnlessSucceeded() const {
    switch (Now()) {
        case Outcome::Succeeded:
            return;
        case Outcome::Faulted:
            std::rethrow_exception(thrown_);
        case Outcome::Cancelled:
            throw Cancelled();
        default:
            throw Error("the task has not ended yet");
    }
}

void TaskState::End(Outcome outcome, std::exception_ptr thrown) {
    std::vector<std::function<void()>> continuations;
    {
        const std::lock_guard lock(mutex_);
        // Set before the outcome, which other threads read without the lock: whoever sees Faulted
        // finds the exception in place.
        thrown_ = std::move(thrown);
        outcome_ = outcome;
        continuations = std::exchange(continuations_, {});
    }
    // Run without the lock, since a continuation may call OnEnd on this very task.
    for (const auto& continuation : continuations) Guarded(continuation);
}

void TaskState::OnEnd(std::function<void()> continuation) {
    {
        const std::lock_guard lock(mutex_);
        if (outcome_ == Outcome::Pending) {
            continuations_.push_back(std::move(continuation));
            return;
        }
    }
    Guarded(continuation);
}

// `thrown` must not be null. An Error arrives unchanged; of another std::exception only the
// message is left.
void HandTo(const std::function<void(const Error&)>& handler, const std::exception_ptr& thrown) {
    if (!handler) return;
    try {
        std::rethrow_exception(thrown);
    } catch (const Error& error) {
        handler(error);
    } catch (const std::exception& exception) {
        handler(Error(exception.what()));
    }
}

void LogThrown(const std::exception_ptr& thrown) {
    try {
        std::rethrow_exception(thrown);
    } catch (const std::exception& exception) {
        DebugLogger::LogException(exception);
    }
}

void QueueOnMainThread(std::function<void()> action) {
    Loom::QueueOnMainThread(std::move(action));
}

}  // namespace Corvane::detail
