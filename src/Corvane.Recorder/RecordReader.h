#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

#include "Corvane.Recorder/RecorderManager.h"

namespace Corvane {

// One playback. A thread of its own unpacks the file a little ahead; the main thread runs the records as their time
// comes. A damaged file plays up to its damage and ends there.
class RecordReader {
public:
    static constexpr std::size_t Ahead = 1 << 20, ChunkSize = 64 << 10;  // bytes: it never holds more than both
    static constexpr double LongestSilence = 60;                         // seconds between two records

    RecordReader(std::string path, const MethodMap& methods);
    ~RecordReader() { Dispose(); }

    bool Play(float deltaTime);  // true while it goes on
    void Dispose();              // ends the thread
    bool IsDone() const { return isDone_; }
    bool IsRunningDry();
    std::size_t Held();  // bytes

private:
    enum class Supply { Taken, Later, Never };

    void ReadFile(const std::string& path);
    bool Append(std::string chunk);  // false when nobody wants more
    Supply TakeChunk();
    std::string_view Unplayed() const { return std::string_view(sequence_).substr(played_); }
    bool PlayNext(float deltaTime);  // false: no more in this step

    const MethodMap& methods_;
    std::string sequence_;  // the main thread's
    std::size_t played_ = 0;
    std::optional<double> initialTime_;  // of the first record
    double lastTime_ = -1;               // of the one that ran last
    double time_ = 0;                    // since the first
    bool isDone_ = false;

    std::mutex mutex_;  // of the next three
    std::deque<std::string> chunks_;
    std::size_t held_ = 0;  // there and in the sequence
    bool reading_ = true;
    std::condition_variable taken_;
    std::thread reader_;
};

}  // namespace Corvane
