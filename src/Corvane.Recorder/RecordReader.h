#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

#include "Corvane.Recorder/RecorderManager.h"

namespace Corvane {

// One playback. A thread of its own unpacks the file a little ahead; the main thread runs each record at its time. A
// damaged file plays up to the damage and ends there.
class RecordReader {
public:
    // limits in bytes of what is unpacked in advance
    static constexpr std::size_t Ahead = 1 << 20, ChunkSize = 64 << 10;
    static constexpr double LongestSilence = 60;  // seconds between two records

    RecordReader(std::string path, const MethodMap& methods);
    ~RecordReader() { Dispose(); }

    bool Play(float deltaTime);  // returns false at the end
    void Dispose();              // ends the thread
    bool IsDone() const { return isDone_; }
    bool IsRunningDry();
    std::size_t Held();  // unpacked bytes that wait

private:
    enum class Supply { Taken, Later, Never };

    void ReadFile(const std::string& path);
    bool Append(std::string chunk);  // called by the thread; returns false when it must stop
    Supply TakeChunk();
    std::string_view Unplayed() const { return std::string_view(sequence_).substr(played_); }
    bool PlayNext(float deltaTime);  // returns false when no further record is due

    const MethodMap& methods_;
    std::string sequence_;  // used by the main thread only
    std::size_t played_ = 0;
    std::optional<double> initialTime_;  // time of the first record
    double lastTime_ = -1;               // time of the last record that ran
    double time_ = 0;                    // playback time since the first record
    bool isDone_ = false;

    std::mutex mutex_;  // protects the next three members
    std::deque<std::string> chunks_;
    std::size_t held_ = 0;  // bytes in chunks_ and sequence_
    bool reading_ = true;
    std::condition_variable taken_;
    std::thread reader_;
};

}  // namespace Corvane
