#pragma once

#include <functional>

#include "Engine/Task.h"

namespace Corvane {

// The road between the main thread and the others. Scenes, operations and the game's own state belong to the main
// thread: work that takes long runs on a worker and queues here what it found out.
class Loom {
public:
    // Runs the action at the start of the next frame, in the order of queuing. From any thread.
    static void QueueOnMainThread(std::function<void()> action);
    // The same after some seconds of game time. From the main thread.
    static void QueueOnMainThread(std::function<void()> action, float seconds);

    // Ends on the main thread after some seconds of game time. From the main thread.
    static Task<bool> Delay(float seconds);
    // Ends in the first frame in which the condition holds; it is asked once a frame, on the main thread.
    static Task<bool> Until(std::function<bool()> condition);

    // Runs the work on a worker thread, at most 8 at once; the rest waits for its turn.
    static void RunAsync(std::function<void()> work);
    // The same with an answer.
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

    // Drops everything that is queued for the main thread; tasks of what is dropped never end.
    static void Clear();
    static int QueuedItemCount();

private:
    friend class Engine;
    static void Step();
    static void Reset();  // also drops the work that has not begun, and waits for the rest
};

}  // namespace Corvane
