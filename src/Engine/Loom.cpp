/*
 * Takes actions, delayed actions and conditions from other threads and runs them in Step, while
 * RunAsync sends work the other way, to a pool of workers. Each pass takes its items out of the
 * queues under the lock and runs them after releasing it, so an action may queue another without a
 * deadlock. A plain action queued by a running one waits for the next Step.
 */
#include "Engine/Loom.h"

#include <mutex>

#include "Engine/Engine.h"
#include "Engine/WorkerPool.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

using Action = std::function<void()>;

struct Delayed {
    double due;  // on the game clock
    Action action;
};

struct Conditional {
    std::function<bool()> condition;
    TaskSource<bool> task;
};

struct {
    std::mutex mutex;  // protects the queues; never held while their actions run
    std::vector<Action> actions;
    std::vector<Delayed> delayed;
    std::vector<Conditional> conditions;
    // Raised by each Clear, so that AskConditions can tell whether one happened while it held the
    // conditions outside the queue.
    int clears = 0;

    // The actions of the running pass. Members, to reuse their memory.
    std::vector<Action> currentActions;
    std::vector<Conditional> currentConditions;
} queues;

WorkerPool& Workers() {
    static WorkerPool workers(8);
    return workers;
}

// Must leave the list empty: RunActions and RunDelayed share currentActions, and the swap in
// RunActions would put leftovers back into the queue.
void RunAll(std::vector<Action>& actions) {
    for (const Action& action : actions) Guarded(action);
    actions.clear();
}

void RunActions() {
    {
        const std::lock_guard lock(queues.mutex);
        queues.actions.swap(queues.currentActions);
    }
    RunAll(queues.currentActions);
}

void RunDelayed() {
    {
        const std::lock_guard lock(queues.mutex);
        std::erase_if(queues.delayed, [now = Clock::Time()](Delayed& item) {
            if (item.due > now) return false;
            queues.currentActions.push_back(std::move(item.action));
            return true;
        });
    }
    RunAll(queues.currentActions);
}

// Returns true when the wait is over. A condition that throws also ends it, with that exception.
bool Ended(const Conditional& item) {
    try {
        if (!item.condition()) return false;
        item.task.SetResult(true);
    } catch (const std::exception& exception) {
        DebugLogger::LogException(exception);
        item.task.SetException(std::current_exception());
    }
    return true;
}

void AskConditions() {
    std::vector<Conditional>& current = queues.currentConditions;
    int clears = 0;
    {
        const std::lock_guard lock(queues.mutex);
        if (queues.conditions.empty()) return;
        current.swap(queues.conditions);
        clears = queues.clears;
    }
    std::erase_if(current, Ended);
    const std::lock_guard lock(queues.mutex);
    // Without a Clear, the conditions still waiting go back ahead of those queued meanwhile. After
    // a Clear they are dropped, while those queued since then stay in the queue.
    if (clears == queues.clears) {
        current.insert(current.end(), std::make_move_iterator(queues.conditions.begin()),
                       std::make_move_iterator(queues.conditions.end()));
        current.swap(queues.conditions);
    }
    current.clear();
}

}  // namespace

void Loom::QueueOnMainThread(Action action) {
    const std::lock_guard lock(queues.mutex);
    queues.actions.push_back(std::move(action));
}

void Loom::QueueOnMainThread(Action action, float seconds) {
    // No wait still means the next pass over the actions, not a call at once, so Delay(0) also
    // ends in a Step.
    if (seconds == 0) return QueueOnMainThread(std::move(action));
    const std::lock_guard lock(queues.mutex);
    queues.delayed.push_back({Clock::Time() + seconds, std::move(action)});
}

Task<bool> Loom::Delay(float seconds) {
    const TaskSource<bool> task;
    // The action keeps its own copy of the source, through which it completes the task returned
    // below.
    QueueOnMainThread([task] { task.SetResult(true); }, seconds);
    return task.GetTask();
}

Task<bool> Loom::Until(std::function<bool()> condition) {
    const TaskSource<bool> task;
    const std::lock_guard lock(queues.mutex);
    queues.conditions.push_back({std::move(condition), task});
    return task.GetTask();
}

void Loom::RunAsync(Action work) {
    Workers().Run(std::move(work));
}

int Loom::WorkCount() {
    return Workers().WorkCount();
}

void Loom::Clear() {
    std::vector<Delayed> delayed;  // destroyed after the lock is released: actions may own anything
    std::vector<Action> actions;
    std::vector<Conditional> conditions;
    const std::lock_guard lock(queues.mutex);
    delayed.swap(queues.delayed);
    actions.swap(queues.actions);
    conditions.swap(queues.conditions);
    queues.clears++;
}

int Loom::QueuedItemCount() {
    const std::lock_guard lock(queues.mutex);
    return static_cast<int>(queues.actions.size() + queues.delayed.size() + queues.conditions.size());
}

// Conditions come last, so one that an action of this Step queues is already asked in the same
// Step.
void Loom::Step() {
    RunActions();
    RunDelayed();
    AskConditions();
}

void Loom::Reset() {
    // Comes before Clear, so that actions queued by the workers up to this point are dropped too.
    Workers().Finish();
    Clear();
}

}  // namespace Corvane
