/*
 * Runs queued work on threads that take it in order from one deque. Run() adds work and perhaps a
 * thread, Work() is the loop of each thread, and Finish() stops them all. One mutex guards the
 * shared fields and is released while work runs.
 */
#include "Engine/WorkerPool.h"

#include "base/DebugLogger.h"

namespace Corvane {

void WorkerPool::Run(std::function<void()> work) {
    const std::lock_guard lock(mutex_);
    if (finishing_) return;
    waiting_.push_back(std::move(work));
    // With 2 threads, 1 running and 1 waiting work, no thread is added; a second waiting work
    // makes 3 > 2 and starts one, if the limit allows.
    if (running_ + waiting_.size() > threads_.size() && threads_.size() < maxThreads_)
        threads_.emplace_back(&WorkerPool::Work, this);
    changed_.notify_one();
}

int WorkerPool::WorkCount() {
    const std::lock_guard lock(mutex_);
    return static_cast<int>(running_ + waiting_.size());
}

void WorkerPool::Finish() {
    std::vector<std::thread> threads;
    std::deque<std::function<void()>> dropped;
    {
        const std::lock_guard lock(mutex_);
        finishing_ = true;
        // Taken out so that the joins happen without the lock, which the threads need in order to
        // end.
        threads.swap(threads_);
        dropped.swap(waiting_);
    }
    changed_.notify_all();
    for (std::thread& thread : threads) thread.join();
    const std::lock_guard lock(mutex_);
    // Makes the pool usable again: the next Run() starts new threads.
    finishing_ = false;
}

void WorkerPool::Work() {
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [this] { return finishing_ || !waiting_.empty(); });
        if (finishing_) return;
        std::function<void()> work = std::move(waiting_.front());
        waiting_.pop_front();
        running_++;
        lock.unlock();
        Guarded(work);
        work = nullptr;  // destroyed before the work counts as ended, with all that it owns
        lock.lock();
        running_--;
    }
}

}  // namespace Corvane
