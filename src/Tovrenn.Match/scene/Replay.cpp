/*
 * Plays a file by having RecorderManager call the MatchManager handlers again. PlayReplay runs it
 * ahead to the countdown in one go and leaves the rest to a component that plays one frame's time
 * per Update. recordPlayer is set while records are left, whereas isReplaying stays true until
 * Abandon has removed the match.
 */
#include "Tovrenn.Match/scene/Replay.h"

#include "Engine/Engine.h"
#include "Engine/SceneObject.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/BridgeState.h"
#include "Tovrenn.Match/scene/MatchRecording.h"

namespace Korrund {

const PackingRules& ReplayRules() {
    static const PackingRules rules{.neverNil = {&MatchEntityBuff::RecordType}};
    return rules;
}

namespace {

class RecordPlayer : public Component {
public:
    void Update() {
        if (!RecorderManager::Play(Clock::DeltaTime())) Replay::StopReplay();
    }
};

// Skips the time in which the recording phone waited for the other player. Returns false when the replay has no
// countdown.
bool FastForwardToCountdown() {
    constexpr int stepsASecond = 30, mostSeconds = 60;
    // At most 60 * 30 = 1800 steps of 1/30 second, so a file without a countdown in its first
    // minute is given up.
    for (int step = 0; step < mostSeconds * stepsASecond; step++) {
        RecorderManager::WaitForDisk();
        const bool goesOn = RecorderManager::Play(1.0f / stepsASecond);
        const MatchGame* match = MatchGame::Instance();
        if (match && match->PlayerCount() > 1 && MatchManager::MatchState() >= EMatchState::Counter) return true;
        if (!goesOn) break;
    }
    return false;
}

}  // namespace

bool Replay::PlayReplay(const std::string& path) {
    RecorderManager::SetMethodMap(&MatchRecording::Map());
    if (!RecorderManager::Load(path)) return false;
    SceneObject& player = Scenes::Persistent().AddObject("RecordPlayer");
    player.Add<RecordPlayer>();
    Bridge().recordPlayer = &player;
    Bridge().isReplaying = true;
    Bridge().result.reset();
    if (!FastForwardToCountdown()) Abandon();
    return IsReplaying();
}

bool Replay::IsReplaying() {
    return static_cast<bool>(Bridge().recordPlayer);
}

void Replay::StopReplay() {
    // Emptying the pointer first makes a second call return at once.
    const auto player = std::exchange(Bridge().recordPlayer, nullptr);
    if (!player) return;
    player->SetActive(false);  // inactive at once, because the next one may begin before it is destroyed
    player->Destroy();
    RecorderManager::Stop();
    Clock::SetTimeScale(1);
}

void Replay::Abandon() {
    // Checks isReplaying and not recordPlayer, so that a replay that has run to its end is still
    // cleaned up.
    if (!Bridge().isReplaying) return;
    StopReplay();
    MatchManager::CleanUpMatchAfterReplay();
    ForgetPhase();
    Bridge().isReplaying = false;
}

}  // namespace Korrund
