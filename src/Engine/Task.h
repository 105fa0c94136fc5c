#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "base/Error.h"

namespace Corvane {

template <class T>
class Task;

namespace detail {

// The state that a task shares with its source: pending, then ended exactly once.
class TaskState {
public:
    enum class Outcome { Pending, Succeeded, Faulted, Cancelled };

    Outcome Now() const { return outcome_; }
    const std::exception_ptr& Thrown() const { return thrown_; }
    void ThrowUnlessSucceeded() const;

    // Returns true to the one caller that may end the task.
    bool Claim() { return !claimed_.test_and_set(); }
    void End(Outcome outcome, std::exception_ptr thrown = nullptr);
    // Called at the end, on the thread that ends the task; at once when it has ended already.
    void OnEnd(std::function<void()> continuation);

private:
    std::atomic_flag claimed_;
    std::atomic<Outcome> outcome_ = Outcome::Pending;
    std::exception_ptr thrown_;
    std::mutex mutex_;
    std::vector<std::function<void()>> continuations_;
};

template <class T>
struct TaskStateOf : TaskState {
    std::optional<std::conditional_t<std::is_void_v<T>, std::monostate, T>> result;
};

// Hands what was thrown to a handler as an Error.
void HandTo(const std::function<void(const Error&)>& handler, const std::exception_ptr& thrown);
void LogThrown(const std::exception_ptr& thrown);
void QueueOnMainThread(std::function<void()> action);

template <class T>
struct TaskValue {
    using Type = T;
    static constexpr bool isTask = false;
};
template <class T>
struct TaskValue<Task<T>> {
    using Type = T;
    static constexpr bool isTask = true;
};

}  // namespace detail

// The producer's end of a task. It may end the task from any thread; only the first attempt counts and returns true.
template <class T = void>
class TaskSource {
public:
    Task<T> GetTask() const { return Task<T>(state_); }

    template <class... Result>  // no argument for a Task<void>
    bool SetResult(Result&&... result) const {
        if (!state_->Claim()) return false;
        state_->result.emplace(std::forward<Result>(result)...);
        state_->End(detail::TaskState::Outcome::Succeeded);
        return true;
    }
    bool SetException(std::exception_ptr thrown) const {
        if (!state_->Claim()) return false;
        state_->End(detail::TaskState::Outcome::Faulted, std::move(thrown));
        return true;
    }
    bool SetCancelled() const {
        if (!state_->Claim()) return false;
        state_->End(detail::TaskState::Outcome::Cancelled);
        return true;
    }

private:
    std::shared_ptr<detail::TaskStateOf<T>> state_ = std::make_shared<detail::TaskStateOf<T>>();
};

// Work of another thread or service that ends once: succeeded, faulted or cancelled. Continuations run on the thread
// that ends it; only those of OnMainThread and ContinueOnMainThread may touch the game.
template <class T = void>
class Task {
public:
    bool IsCompleted() const { return state_->Now() != Outcome::Pending; }
    bool IsFaulted() const { return state_->Now() == Outcome::Faulted; }
    bool IsCancelled() const { return state_->Now() == Outcome::Cancelled; }

    // Throws the task's error unless it succeeded.
    decltype(auto) Result() const {
        state_->ThrowUnlessSucceeded();
        if constexpr (!std::is_void_v<T>) return std::as_const(*state_->result);
    }

    // The next step, only after success: it gets this task and returns nothing, a value, or another task to wait for.
    template <class Next>
    auto Then(Next next) const {
        using Answer = detail::TaskValue<std::invoke_result_t<Next&, const Task&>>;
        const TaskSource<typename Answer::Type> returned;
        OnEnd([returned, next = std::move(next)](const Task& task) mutable {
            if (task.PassFailure(returned)) return;
            try {
                if constexpr (Answer::isTask)
                    next(task).CompleteWithThis(returned);
                else if constexpr (std::is_void_v<typename Answer::Type>) {
                    next(task);
                    returned.SetResult();
                } else
                    returned.SetResult(next(task));
            } catch (const std::exception&) {
                detail::LogThrown(std::current_exception());
                returned.SetException(std::current_exception());
            }
        });
        return returned.GetTask();
    }

    // Exactly one of them is called. A cancelled task, and a handler that throws, are reported to `failure` and logged.
    template <class Success>
    void Then(Success success, std::function<void(const Error&)> failure) const {
        OnEnd([success = std::move(success), failure = std::move(failure)](const Task& task) mutable {
            if (task.IsFaulted() && failure) return detail::HandTo(failure, task.state_->Thrown());
            try {
                if constexpr (std::is_void_v<T>) {
                    task.Result();
                    success();
                } else
                    success(task.Result());
            } catch (const std::exception&) {
                detail::LogThrown(std::current_exception());
                detail::HandTo(failure, std::current_exception());
            }
        });
    }

    // Runs `finalAction` whatever the outcome, then `failure` if the task is faulted. Either may be empty.
    void Finally(std::function<void(const Error&)> failure, std::function<void()> finalAction) const {
        OnEnd([failure = std::move(failure), finalAction = std::move(finalAction)](const Task& task) {
            if (finalAction) finalAction();
            if (task.IsFaulted()) detail::HandTo(failure, task.state_->Thrown());
        });
    }

    // A task that ends like this one, in a later frame and on the main thread; `continuation` then gets it.
    Task OnMainThread() const { return ContinueOnMainThread({}); }
    Task ContinueOnMainThread(std::function<void(const Task&)> continuation) const {
        const TaskSource<T> returned;
        OnEnd([returned, continuation = std::move(continuation)](const Task& task) {
            detail::QueueOnMainThread([=] {
                task.CompleteWithThis(returned);
                if (continuation) continuation(returned.GetTask());
            });
        });
        return returned.GetTask();
    }

    // OnMainThread that also hands a fault to the exception sink.
    Task DebugLog() const {
        OnEnd([](const Task& task) {
            if (task.IsFaulted()) detail::LogThrown(task.state_->Thrown());
        });
        return OnMainThread();
    }

private:
    template <class U>
    friend class Task;
    friend class TaskSource<T>;
    using Outcome = detail::TaskState::Outcome;

    explicit Task(std::shared_ptr<detail::TaskStateOf<T>> state) : state_(std::move(state)) {}

    template <class Continuation>
    void OnEnd(Continuation continuation) const {
        // A weak reference: a task that never ends must not keep itself alive through its own continuations.
        state_->OnEnd([weak = std::weak_ptr(state_), continuation = std::move(continuation)]() mutable {
            if (auto state = weak.lock()) continuation(Task(std::move(state)));
        });
    }
    template <class U>
    bool PassFailure(const TaskSource<U>& to) const {
        if (IsFaulted()) to.SetException(state_->Thrown());
        if (IsCancelled()) to.SetCancelled();
        return IsFaulted() || IsCancelled();
    }
    void CompleteWithThis(const TaskSource<T>& source) const {
        OnEnd([source](const Task& task) {
            if (task.PassFailure(source)) return;
            if constexpr (std::is_void_v<T>)
                source.SetResult();
            else
                source.SetResult(task.Result());
        });
    }

    std::shared_ptr<detail::TaskStateOf<T>> state_;
};

}  // namespace Corvane
