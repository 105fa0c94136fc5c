/*
 * Collects records in queue_ and lets a writer thread compress them outside the lock, so that
 * Commit doesn't wait for the disk. TakeRecords sleeps until 32 KiB are queued or the recording
 * ends, then swaps the whole queue out. End makes WriteFile write the rest, close the file and
 * rename it; Cancel drops the queue and keeps the file from its final path.
 */
#include "Corvane.Recorder/Recorder.h"

#include <zlib.h>

#include <filesystem>

#include "Corvane.Recorder/RecordPriority.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {
namespace {

// bytes in the queue before the writer is woken, which costs more than writing a hundred records
constexpr std::size_t WorthWaking = 32 << 10;
constexpr std::size_t BufferSize = 8 * WorthWaking;

}  // namespace

// tmpPath_ is declared before path_, so it is built before the path is moved away.
Recorder::Recorder(std::string path, std::unique_ptr<Recorder> cancelled)
    : tmpPath_(path + ".tmp"), path_(std::move(path)) {
    queue_.reserve(BufferSize);
    writer_ = std::thread([this, before = std::move(cancelled)]() mutable {
        TakeRecordPriority();
        // Destroying the previous recorder joins its writer. Done here, the wait doesn't block the
        // main thread, and it is over before the temporary file is opened again.
        before = nullptr;
        try {
            WriteFile();
        } catch (const std::exception& error) {
            std::error_code ignored;
            std::filesystem::remove(tmpPath_, ignored);
            DebugLogger::LogException(error);
        }
        done_ = true;
    });
}

Recorder::~Recorder() {
    End();
    writer_.join();
}

void Recorder::Commit(const std::string& record) {
    if (ended_) return;
    const std::lock_guard lock(mutex_);
    // Only the record that crosses the limit wakes the writer: from 32,700 to 32,800 bytes it
    // does, from 32,800 to 32,900 it doesn't.
    const bool wasEnough = queue_.size() >= WorthWaking;
    queue_ += record;
    if (!wasEnough && queue_.size() >= WorthWaking) changed_.notify_one();
}

void Recorder::SetTargetPath(const std::string& path) {
    const std::lock_guard lock(mutex_);
    if (!ended_) path_ = path;
}

void Recorder::End() {
    const std::lock_guard lock(mutex_);
    ended_ = true;
    changed_.notify_one();
}

void Recorder::Cancel() {
    const std::lock_guard lock(mutex_);
    ended_ = cancelled_ = true;
    queue_.clear();
    changed_.notify_one();
    std::error_code ignored;
    // Before the rename, cancelled_ stops it; after it, the finished file is removed. WriteFile
    // checks and renames under the same lock, so no case falls between.
    if (isInPlace_) std::filesystem::remove(path_, ignored);
}

// --- the writer

bool Recorder::TakeRecords(std::string& records) {
    records.clear();
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [this] { return ended_ || queue_.size() >= WorthWaking; });
    records.swap(queue_);
    return !ended_;
}

void Recorder::WriteFile() {
    LOG("Writting to: " + tmpPath_);
    const auto require = [this](bool holds) {
        if (!holds) throw Error("can't write " + tmpPath_);
    };
    std::unique_ptr<gzFile_s, int (*)(gzFile)> file(gzopen(tmpPath_.c_str(), "wb7e"), gzclose);
    require(file != nullptr);
    std::string records;
    records.reserve(BufferSize);
    for (bool goesOn = true; goesOn;) {
        goesOn = TakeRecords(records);
        require(gzfwrite(records.data(), 1, records.size(), file.get()) == records.size());
    }
    // Closing flushes the last data and can fail, so its result counts. release() keeps the
    // deleter from closing the file a second time.
    require(gzclose(file.release()) == Z_OK);

    const std::lock_guard lock(mutex_);
    if (cancelled_) return;
    std::filesystem::rename(tmpPath_, path_);
    isInPlace_ = true;
}

}  // namespace Corvane
