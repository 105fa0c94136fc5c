#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "Corvane.Runtime/foundation/ICancellable.h"
#include "Engine/Routine.h"
#include "base/Error.h"
#include "base/TypeName.h"

namespace Corvane {

// Work that goes on over several frames: it has progress, can wait for other operations, and ends once: with success,
// with an error text, or cancelled. Whoever waits for it gives handlers to Then, or writes `co_await *operation` in a
// routine. A class of its own does its work in Update, a small piece in each step:
//
//     class CountToThree : public LoadingOperation {
//         void Update() override {
//             SetProgress(++count_ / 3.0f);
//             if (count_ == 3) SetDone();
//         }
//         int count_ = 0;
//     };
//     Owned<LoadingOperation> counting = std::make_shared<CountToThree>();
//     counting->Run();
//
// Always made with make_shared: a handler may let go of the operation that calls it. For the main thread only.
class LoadingOperation : public ICancellable, public std::enable_shared_from_this<LoadingOperation> {
public:
    LoadingOperation(const LoadingOperation&) = delete;
    LoadingOperation& operator=(const LoadingOperation&) = delete;

    bool Done() const { return done_; }  // succeeded, failed or cancelled
    float Progress() const;              // 0 to 1: the mean of its own progress and that of its dependants
    bool IsFaulted() const;              // true if it or any dependant is
    bool IsCancelled() const final;      // true if it or any dependant is
    // Its own error, or that of its first failed dependant after that one's class name.
    std::string ErrorText() const;

    // Calls one of the two handlers once; at once if the operation is done. The failure gets Cancelled or "Error : "
    // with the error text.
    void Then(std::function<void()> success, std::function<void(const Error&)> failure = {});
    // Steps the operation at once and then once a frame until it is done; then calls onDone, whatever the outcome.
    void Run(std::function<void()> onDone = {});
    // Does one step, for callers that run it as a part of other work. Returns whether it must go on.
    bool Step();

    // Ends a running operation and disposes it.
    bool Cancel() final;
    // Releases what the operation holds; cancels it if it still runs. Owned<T> calls it.
    virtual void Dispose();

    // Higher priorities are served first. A priority can only rise, together with that of the dependants.
    void SetPriority(float priority);
    float Priority() const { return priority_; }

    const std::vector<std::shared_ptr<LoadingOperation>>& GetDependantOperations() const { return dependants_; }
    // Its description in the log.
    virtual std::string ToString() const;

    // `if (!co_await *operation) …` runs it, waits until it is done, and tells whether it succeeded.
    struct Waiting {
        explicit Waiting(LoadingOperation& operation) : operation(operation.shared_from_this()) {}
        std::shared_ptr<LoadingOperation> operation;

        bool await_ready() const { return operation->Done(); }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> handle) const {
            operation->Run(detail::Waker(*handle.promise().run));
        }
        bool await_resume() const { return !operation->IsCancelled() && !operation->IsFaulted(); }
    };
    Waiting operator co_await() { return Waiting(*this); }

protected:
    LoadingOperation() = default;

    // The work of one step. This implementation steps all dependants and is done when they are. An exception fails the
    // operation.
    virtual void Update();
    // Called once, at the end of the operation's life. An override ends with the base's, which disposes the dependants.
    virtual void OnDisposing();
    virtual void OnIncreasePriority() {}

    // The operation waits for `operation`, steps it and disposes it with itself.
    void AddDependantOperation(std::shared_ptr<LoadingOperation> operation);
    // Hands the dependants to the caller, who must dispose them.
    std::vector<std::shared_ptr<LoadingOperation>> TakeDependantOperations() { return std::exchange(dependants_, {}); }
    bool UpdateDependantOperations();  // steps each dependant; returns whether any still runs
    void SetProgress(float progress) { progress_ = progress; }
    void SetError(std::string text) { error_ = std::move(text); }
    void SetDone();  // ends the operation with its present outcome and calls the handlers
    void Fail(std::string text);

    // A routine that ends when the operation is disposed.
    RoutineHandle StartRoutine(Routine routine);

private:
    struct Handler {
        std::function<void()> success;
        std::function<void(const Error&)> failure;
    };
    void TellOutcome();
    void End();

    std::vector<std::shared_ptr<LoadingOperation>> dependants_;
    std::vector<Handler> handlers_;
    std::vector<RoutineHandle> routines_;
    std::string error_;
    float progress_ = 0, priority_ = 0;
    bool done_ = false, cancelled_ = false, disposed_ = false;
};

// An operation with a result: valid after success, until it is disposed.
template <class T>
class LoadingOperationOf : public LoadingOperation {
public:
    const T& Result() const { return result_; }

    void Then(std::function<void(const T&)> success, std::function<void(const Error&)> failure = {}) {
        if (!success) return LoadingOperation::Then({}, std::move(failure));
        LoadingOperation::Then(
            [this, success = std::move(success)] {
                const T result = result_;  // a copy: the handler may dispose the operation
                success(result);
            },
            std::move(failure));
    }

    std::string ToString() const override {
        return "LoadingOperation with Result: " + ResultText() + " \n" + LoadingOperation::ToString();
    }

protected:
    void SetResult(T result) { result_ = std::move(result); }
    void OnDisposing() override {
        LoadingOperation::OnDisposing();
        result_ = T();
    }

private:
    std::string ResultText() const {
        if constexpr (std::is_convertible_v<const T&, std::string>) return result_;
        if constexpr (std::is_arithmetic_v<T>) return std::to_string(result_);
        if constexpr (std::is_constructible_v<bool, const T&>)
            if (!result_) return {};
        return std::string(TypeName<T>());
    }

    T result_{};
};

}  // namespace Corvane
