#pragma once

#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

namespace Corvane {

// One recording. The main thread commits records; a thread of its own compresses them into a temporary file and gives
// that its name at the end. What goes wrong there costs the file and nothing else.
class Recorder {
public:
    // `cancelled`: the one before, which may not have let go of the same temporary file yet.
    Recorder(std::string path, std::unique_ptr<Recorder> cancelled);
    ~Recorder();  // ends it and waits for the file

    // These two do nothing after the end.
    void Commit(const std::string& record);
    void SetTargetPath(const std::string& path);

    void End();
    void Cancel();
    bool HasEnded() const { return ended_; }
    bool IsDone() const { return done_; }  // the file is in its place, or never will be

private:
    void WriteFile();
    bool TakeRecords(std::string& records);  // waits for some; false with the last ones

    const std::string tmpPath_;
    std::mutex mutex_;  // of the next five; the main thread reads what only it changes without it
    std::string path_;
    std::string queue_;  // the writer swaps it for the buffer that it has written
    bool ended_ = false, cancelled_ = false, isInPlace_ = false;
    std::condition_variable changed_;
    std::atomic<bool> done_ = false;
    std::thread writer_;
};

}  // namespace Corvane
