#pragma once

#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

namespace Corvane {

// One recording. The main thread commits records; a thread of its own compresses them into a temporary file and renames
// that at the end. If writing fails, only the file is lost.
class Recorder {
public:
    // `cancelled` is the previous recorder, which may still have the same temporary file open.
    Recorder(std::string path, std::unique_ptr<Recorder> cancelled);
    ~Recorder();  // ends the recording and waits for the file

    // These two do nothing after the end of the recording.
    void Commit(const std::string& record);
    void SetTargetPath(const std::string& path);

    void End();
    void Cancel();
    bool HasEnded() const { return ended_; }
    bool IsDone() const { return done_; }  // the file is complete, or writing it has failed

private:
    void WriteFile();
    bool TakeRecords(std::string& records);  // blocks until there are records; returns false with the last ones

    const std::string tmpPath_;
    // protects the next five members; the main thread reads those that only it changes without the lock
    std::mutex mutex_;
    std::string path_;
    std::string queue_;  // the writer swaps it with the buffer that it has written
    bool ended_ = false, cancelled_ = false, isInPlace_ = false;
    std::condition_variable changed_;
    std::atomic<bool> done_ = false;
    std::thread writer_;
};

}  // namespace Corvane
