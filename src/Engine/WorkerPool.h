#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace Corvane {

// Threads that are created as needed, up to a limit, and reused.
class WorkerPool {
public:
    explicit WorkerPool(std::size_t maxThreads) : maxThreads_(maxThreads) {}
    ~WorkerPool() { Finish(); }

    void Run(std::function<void()> work);
    int WorkCount();  // waiting or running
    // Drops waiting work and returns when the running work has ended.
    void Finish();

private:
    void Work();

    const std::size_t maxThreads_;
    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<std::function<void()>> waiting_;
    std::vector<std::thread> threads_;
    std::size_t running_ = 0;
    bool finishing_ = false;
};

}  // namespace Corvane
