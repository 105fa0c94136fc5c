/*
 * Drives loading operations and routines from one component, which Instance creates among the
 * persistent objects on first use. An operation is entered in running_ under its address, and
 * RunOperation steps it once a frame and then calls all callbacks gathered there. A routine is
 * wrapped in RunRoutine, which adds the error handling and the callback, and Yield turns a wait
 * into such a routine.
 */
#include "Corvane.Runtime/foundation/CoroutineHolder.h"

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Engine/Scenes.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

Ref<CoroutineHolder> instance;

bool Holds(const CoroutineHolder::Check& check) {
    bool holds = true;
    // A check without a function holds, and so does one that throws, because the result then keeps
    // its initial value.
    if (check.holds) Guarded([&] { holds = check.holds(); });
    return holds;
}

// Evaluates the check, and logs when the work ends because of it.
bool GoesOn(const CoroutineHolder::Check& check) {
    if (Holds(check)) return true;
    LOG("Coroutine aborted from " + check.name);
    return false;
}

Routine RunRoutine(Routine routine, std::function<void()> callback, CoroutineHolder::Check check) {
    try {
        co_await routine;
    } catch (const std::exception& exception) {
        DebugLogger::LogException(exception);
    }
    // The callback also runs after an exception; only a failed check withholds it.
    if (GoesOn(check) && callback) callback();
}

Routine WaitFor(detail::Wait wait) {
    co_await wait;
}

}  // namespace

CoroutineHolder& CoroutineHolder::Instance() {
    if (!instance) instance = &Scenes::Persistent().AddObject("CoroutineHolder").Add<CoroutineHolder>();
    return *instance;
}

void CoroutineHolder::ExecuteOperation(std::shared_ptr<LoadingOperation> operation, std::function<void()> callback,
                                       Check check) {
    if (!operation) {
        if (callback) callback();
        return;
    }
    CoroutineHolder& holder = Instance();
    const auto [entry, isNew] = holder.running_.try_emplace(operation.get());
    // Stored before the routine starts, because the first step may already finish the operation.
    // If the operation was running, the check of this call is ignored and the first caller's
    // decides for all callbacks.
    if (callback) entry->second.push_back(std::move(callback));
    if (isNew) holder.StartRoutine(holder.RunOperation(std::move(operation), std::move(check)));
}

Routine CoroutineHolder::RunOperation(std::shared_ptr<LoadingOperation> operation, Check check) {
    while (Holds(check) && operation->Step()) co_await NextFrame();
    // removed before the callbacks: they may run the operation again
    const auto ended = running_.extract(operation.get());
    // Asked again because the loop ends both when the operation is done and when the check fails.
    // In the second case the callbacks of all callers are dropped.
    if (!GoesOn(check)) co_return;
    for (const auto& callback : ended.mapped()) Guarded(callback);
}

RoutineHandle CoroutineHolder::ExecuteOperation(Routine routine, std::function<void()> callback, Check check) {
    std::function<bool()> goesOn;
    // Copies the check, which is moved into RunRoutine below. Both need it: one while the routine
    // runs, the other before the callback.
    if (check.holds) goesOn = [check] { return GoesOn(check); };
    Routine run = RunRoutine(std::move(routine), std::move(callback), std::move(check));
    return Routines::Start(Instance(), std::move(run), std::move(goesOn));
}

void CoroutineHolder::Yield(detail::Wait wait, std::function<void()> callback) {
    ExecuteOperation(WaitFor(std::move(wait)), std::move(callback));
}

}  // namespace Corvane
