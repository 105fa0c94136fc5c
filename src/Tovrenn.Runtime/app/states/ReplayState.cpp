/*
 * Stops any running replay, waits for the recorder, then plays the file and enters the match.
 */
#include "Tovrenn.Runtime/app/states/ReplayState.h"

#include "Corvane.Recorder/RecorderManager.h"
#include "Tovrenn.Match/scene/Replay.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/match/replay/MatchReplayPresenter.h"

namespace Korrund {

void ReplayState::Begin() {
    Replay::StopReplay();
    ClearedSceneState::Begin();
}

void ReplayState::UpdateCleared() {
    // The file may still be incomplete, so the next call asks again.
    if (RecorderManager::IsRecording()) return;
    Replay::PlayReplay(replayFile) ? PluginManager::EnterMatchState() : LeaveDamagedReplay();
}

}  // namespace Korrund
