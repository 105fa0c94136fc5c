#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/MessagePack.h"

namespace Corvane {

// What the records of a replay mean. RecordedMethods.h makes one.
struct MethodMap {
    using Method = bool (*)(Unpacker& arguments);  // reads them and calls its handler; false when that has failed

    std::vector<Method> methods;  // by record index; null for one that isn't used
    const PackingRules* rules = nullptr;
};

// Records calls into a replay file, and plays one back: one of the two at a time, from the main thread.
//
// The file is one gzip stream of records without anything around them. A record is MessagePack: the real time of its
// frame as a float, the index of its handler, and that handler's arguments.
class RecorderManager {
public:
    static bool ReplayEnabled();  // whether Start begins anything
    static void SetReplayEnabled(bool enabled);
    static std::string ReplayPath();  // that a recording begins with
    static void SetReplayPath(std::string path);
    static void SetMethodMap(const MethodMap* map);

    // --- recording
    static void Start();                                // nothing while one is recorded, finished or played
    static bool IsRecording();                          // also after End, until the file is in its place
    static std::string& GetBuffer(std::uint8_t index);  // a record up to its arguments; an Error without a recording
    static void Commit(const std::string& buffer);
    static void SetCurrentRecordingPath(const std::string& path);  // one that has ended keeps its own
    static void End();
    static void CancelRecording();  // also one that has ended in this frame; it leaves its temporary file at most

    // --- playback
    static bool Load(const std::string& path);  // empty: ReplayPath
    static bool IsReplaying();
    static bool Play(float deltaTime);  // runs the records whose time has come; false at the end
    static void Stop();

    // A file is being finished, or playback is about to run dry: a clock that needn't keep up with the wall stands.
    static bool IsWaitingForDisk();
    static void WaitForDisk();

    static void Reset();  // the program ends: a recording is finished, and no thread is left
};

}  // namespace Corvane
