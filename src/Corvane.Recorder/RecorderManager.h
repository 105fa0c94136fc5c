#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/MessagePack.h"

namespace Corvane {

// Maps the records of a replay to functions. RecordedMethods.h makes it.
struct MethodMap {
    // reads the arguments and calls the handler; returns false when that fails
    using Method = bool (*)(Unpacker& arguments);

    std::vector<Method> methods;  // by record index; null for unused ones
    const PackingRules* rules = nullptr;
};

// Records calls into a replay file, and plays one back. Only one of the two runs at a time, on the main thread.
//
// The file is one gzip stream of records without a header. A record is MessagePack: the real time of its frame as a
// float, the index of its handler, and that handler's arguments.
class RecorderManager {
public:
    static bool ReplayEnabled();  // false: Start does nothing
    static void SetReplayEnabled(bool enabled);
    static std::string ReplayPath();  // the path that a new recording has at first
    static void SetReplayPath(std::string path);
    static void SetMethodMap(const MethodMap* map);

    // --- recording
    static void Start();        // does nothing while a replay is recorded, finished or played
    static bool IsRecording();  // also true after End, until the file is complete
    // starts a record; the caller appends the arguments. Throws an Error without a recording
    static std::string& GetBuffer(std::uint8_t index);
    static void Commit(const std::string& buffer);
    // for the running recording; a finished one keeps its path
    static void SetCurrentRecordingPath(const std::string& path);
    static void End();
    // also cancels a recording that has ended in this frame; at most its temporary file remains
    static void CancelRecording();

    // --- playback
    static bool Load(const std::string& path);  // empty: ReplayPath
    static bool IsReplaying();
    static bool Play(float deltaTime);  // runs the records that are due; returns false at the end
    static void Stop();

    // True while a file is being finished, or playback waits for data. A simulated clock stands still meanwhile.
    static bool IsWaitingForDisk();
    static void WaitForDisk();

    static void Reset();  // at the end of the program: finishes a recording and ends all threads
};

}  // namespace Corvane
