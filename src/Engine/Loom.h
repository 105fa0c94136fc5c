#pragma once

#include <functional>

#include "Engine/Task.h"

namespace Corvane {

// Connects the main thread with the others. Scenes, operations and the game's state belong to the main thread: long
// work runs on a worker and queues its result here.
class Loom {
public:
    // Runs the action at the start of the next frame, in the order of queuing. From any thread.
    static void QueueOnMainThread(std::function<void()> action);
    // The same after some seconds of game time. From the main thread.
    static void QueueOnMainThread(std::function<void()> action, float seconds);

    // The task ends on the main thread after some seconds of game time. Call it from the main thread.
    static Task<bool> Delay(float seconds);
    // The task ends in the first frame in which the condition holds. It is evaluated once a frame, on the main thread.
    static Task<bool> Until(std::function<bool()> condition);

    // Runs the work on a worker thread, at most 8 at once; the rest waits for its turn.
    static void RunAsync(std::function<void()> work);
    // The same for work that returns a value.
    template <class Work>
    static Task<std::invoke_result_t<const Work&>> Run(Work work) {
        const TaskSource<std::invoke_result_t<const Work&>> source;
        RunAsync([source, work = std::move(work)] {
            try {
                source.SetResult(work());
            } catch (const std::exception&) {
                source.SetException(std::current_exception());
            }
        });
        return source.GetTask();
    }
    static int WorkCount();  // waiting or running

    // Drops everything that is queued for the main thread; the tasks of dropped actions never end.
    static void Clear();
    static int QueuedItemCount();

private:
    friend class Engine;
    static void Step();
    static void Reset();  // also drops work that hasn't begun, and waits for the rest
};

}  // namespace Corvane
