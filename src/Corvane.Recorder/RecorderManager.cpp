/*
 * Holds the program's one recording or playback and passes calls on to its Recorder or
 * RecordReader. A record starts in GetBuffer, gets its arguments from the caller and goes to the
 * writer through Commit. After End, the recorder stays current while its file is finished; after
 * CancelRecording, it is set aside until the next Start hands it to the new recorder. Load creates
 * a reader only when neither side is active, Play advances it and Stop discards it.
 */
#include "Corvane.Recorder/RecorderManager.h"

#include <filesystem>
#include <memory>
#include <thread>

#include "Corvane.Recorder/RecordReader.h"
#include "Corvane.Recorder/Recorder.h"
#include "Engine/Engine.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

struct RecorderState {
    bool replayEnabled = true;
    std::string replayPath;
    const MethodMap* methodMap = nullptr;
    std::unique_ptr<Recorder> currentRecorder;
    std::unique_ptr<Recorder> cancelledRecorder;  // kept because its writer may still be running
    std::shared_ptr<RecordReader> currentReader;
    std::string buffer;
    // Frame of the last End() that CancelRecording may still undo; -1 for none.
    int endedInFrame = -1;
} recording;

}  // namespace

bool RecorderManager::ReplayEnabled() {
    return recording.replayEnabled;
}
void RecorderManager::SetReplayEnabled(bool enabled) {
    recording.replayEnabled = enabled;
}
std::string RecorderManager::ReplayPath() {
    return recording.replayPath.empty() ? "replay.gz" : recording.replayPath;
}
void RecorderManager::SetReplayPath(std::string path) {
    recording.replayPath = std::move(path);
}
void RecorderManager::SetMethodMap(const MethodMap* map) {
    recording.methodMap = map;
}

// --- recording

void RecorderManager::Start() {
    recording.endedInFrame = -1;  // a later Cancel() must not hit the previous recording
    if (IsReplaying() || IsRecording() || !ReplayEnabled()) return;
    // A finished recorder may still be here. The assignment destroys it, and its writer has
    // already set done_, so the join is short.
    recording.currentRecorder = std::make_unique<Recorder>(ReplayPath(), std::move(recording.cancelledRecorder));
}

bool RecorderManager::IsRecording() {
    // A writer that fails also sets done_, so a recording whose file can't be written counts as
    // over.
    return recording.currentRecorder && !recording.currentRecorder->IsDone();
}

// All records share one buffer: the reference holds a record only until the next call, so each
// must be committed before another begins.
std::string& RecorderManager::GetBuffer(std::uint8_t index) {
    if (!recording.currentRecorder) throw Error("Trying to get a buffer while not recording");
    recording.buffer.clear();
    Pack(recording.buffer, static_cast<float>(Clock::RealTime()));
    Pack(recording.buffer, index);
    return recording.buffer;
}

void RecorderManager::Commit(const std::string& buffer) {
    if (recording.currentRecorder) recording.currentRecorder->Commit(buffer);
}

void RecorderManager::SetCurrentRecordingPath(const std::string& path) {
    if (IsRecording()) recording.currentRecorder->SetTargetPath(path);
}

void RecorderManager::End() {
    // A second End() must not move endedInFrame on, or a later frame could cancel the finished
    // recording.
    if (!IsRecording() || recording.currentRecorder->HasEnded()) return;
    recording.currentRecorder->End();
    recording.endedInFrame = Clock::FrameCount();
}

// Works also in the frame in which the recording has ended: after an error the match ends first, and the error is
// reported afterwards.
void RecorderManager::CancelRecording() {
    // If End() ran in frame 120 and the file is complete, a cancel in frame 120 still removes it,
    // while one in frame 121 does nothing. While the file is still being written, the frame
    // doesn't matter.
    if (!recording.currentRecorder || (!IsRecording() && recording.endedInFrame != Clock::FrameCount())) return;
    recording.currentRecorder->Cancel();
    // Destroying the recorder here would block until its writer has finished.
    recording.cancelledRecorder = std::move(recording.currentRecorder);
}

// --- playback

bool RecorderManager::Load(const std::string& path) {
    const std::string file = path.empty() ? ReplayPath() : path;
    // With an error code, a path that can't be examined gives false instead of an exception.
    std::error_code unreadable;
    if (IsRecording() || IsReplaying()) {
        LOG_WARNING("Already recording or replaying");
    } else if (!std::filesystem::is_regular_file(file, unreadable)) {
        LOG_ERROR("replay file does not exists: " + file);
    } else if (!recording.methodMap) {
        LOG_ERROR("MethodMap is not set");
    } else {
        recording.currentReader = std::make_shared<RecordReader>(file, *recording.methodMap);
        return true;
    }
    return false;
}

bool RecorderManager::IsReplaying() {
    return recording.currentReader && !recording.currentReader->IsDone();
}

bool RecorderManager::Play(float deltaTime) {
    // keeps it alive: a handler may stop the playback
    const std::shared_ptr<RecordReader> reader = recording.currentReader;
    return reader && reader->Play(deltaTime);
}

void RecorderManager::Stop() {
    // The reader is moved out first, so IsReplaying() is false at once. When a handler calls this,
    // Play's own pointer keeps the reader alive until its loop sees isDone_.
    if (const auto reader = std::move(recording.currentReader)) reader->Dispose();
}

bool RecorderManager::IsWaitingForDisk() {
    return (IsRecording() && recording.currentRecorder->HasEnded()) ||
           (IsReplaying() && recording.currentReader->IsRunningDry());
}

// A disk error ends the wait too: the writer then sets done_, and the reader's thread clears
// reading_.
void RecorderManager::WaitForDisk() {
    while (IsWaitingForDisk()) std::this_thread::sleep_for(std::chrono::microseconds(100));
}

void RecorderManager::Reset() {
    // Destroying the old members joins their threads. The replay path and the method map are
    // cleared as well and must be set again before further use.
    recording = {};
}

}  // namespace Corvane
