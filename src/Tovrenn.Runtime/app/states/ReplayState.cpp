#include "Tovrenn.Runtime/app/states/ReplayState.h"

#include <utility>

#include "Corvane.Recorder/RecorderManager.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Match/scene/Replay.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {

void ReplayState::Begin() {
    Replay::StopReplay();
    isLoaded_ = false;
    cover_.Show(Views(), 0);
    PluginState::Begin();
}

// What was there goes at the end of the frame in which it is replaced.
void ReplayState::Update(float) {
    if (!std::exchange(isLoaded_, true)) {
        Corvane::Scenes::Load("replay", Corvane::LoadMode::Replace);
    } else if (!Corvane::RecorderManager::IsRecording()) {
        Replay::PlayReplay(replayFile) ? PluginManager::EnterMatchState() : void(PluginManager::GoToLobbyClean());
    }
}

void ReplayState::End() {
    PluginState::End();
    cover_.Release();
}

}  // namespace Korrund
