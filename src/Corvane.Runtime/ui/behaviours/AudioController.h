#pragma once

#include <map>

#include "Corvane.Runtime/foundation/sound/AudioPlayer.h"
#include "Corvane.Runtime/ui/behaviours/BehaviourConfig.h"
#include "Engine/Animation/Animator.h"

namespace Corvane {

// Sounds for the states and visual events of the view or widget above it:
//
//     <Button add="AudioController" AudioController.sounds="Button.onClick=tap">
class AudioController : public StateBehaviour, public IVisualEventHandler {
public:
    BehaviourConfig<SoundEventPtr> onEnter, onExit;
    // false: plays on the SoundManager, so that sounds go on when this object is switched off
    bool useLocalSource = true;

    AudioPlayer& LocalPlayer();
    // Returns nothing to stop while the object is switched off.
    [[nodiscard]] SoundEventSources PlaySound(const SoundEventPtr& sound);
    void PlaySoundEvent(const std::string& event);  // for animations
    MESSAGES(PlaySoundEvent)
    void ClearPrivates() { playing_.clear(); }

    float GetDuration(int) override { return 0; }
    void OnEnterState(int stateHash) override;
    void OnExitState(int stateHash) override;
    void OnVisualEvent(int eventHash) override { OnEnterState(eventHash); }

    void Disabled();

private:
    std::map<int, SoundEventSources> playing_;  // by the hash of their state
    Ref<AudioPlayer> localPlayer_;
};

// In an animator's state: passes the state on to the AudioController of the animated object.
class SonorizeState : public AnimatorHook {
public:
    void OnStateEnter(Animator& animator, const AnimatorState& state, int layer) override;
    void OnStateExit(Animator& animator, const AnimatorState& state, int layer) override;
};

}  // namespace Corvane
