/*
 * Plays sounds for states and visual events, through a player on its own object or through the
 * SoundManager. Entering a state stores its sources by hash; leaving it drops them and starts the
 * exit sound, which isn't stored. SonorizeState feeds an animator's states into the same two
 * methods.
 */
#include "Corvane.Runtime/ui/behaviours/AudioController.h"

#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Engine/SceneFile/Element.h"
#include "base/Error.h"

namespace Corvane {
namespace {

void ReadSounds(std::string_view text, BehaviourConfig<SoundEventPtr>& config) {
    if (!ReadConfig(text, config, SoundEvent::Find)) throw Error("write state=sound for each state");
}

}  // namespace

AudioPlayer& AudioController::LocalPlayer() {
    if (!localPlayer_) localPlayer_ = &Object().GetOrAdd<AudioPlayer>();
    return *localPlayer_;
}

SoundEventSources AudioController::PlaySound(const SoundEventPtr& sound) {
    if (!sound || !Object().IsActive()) return {};
    if (useLocalSource) return LocalPlayer().PlaySound(sound);
    SoundManager* const manager = SoundManager::Instance();
    // Without a manager there is silence rather than an error.
    return manager ? manager->PlayEvent(sound) : SoundEventSources();
}

void AudioController::PlaySoundEvent(const std::string& event) {
    PlaySound(SoundEvent::Find(event)).LetPlayOut();
}

void AudioController::OnEnterState(int stateHash) {
    const SoundEventPtr* sound = onEnter.Find(stateHash);
    // An entry with an empty value, such as Opened=, is found but holds null.
    if (!sound || !*sound) return;
    SoundEventSources& playing = playing_[stateHash];
    // Visual events come through here too, without an exit that removes their entry: a second
    // click finds the first one's sound and lets it play out.
    playing.LetPlayOut();  // left over from an earlier visit of the state
    playing = PlaySound(*sound);
}

void AudioController::OnExitState(int stateHash) {
    playing_.erase(stateHash);
    if (const SoundEventPtr* sound = onExit.Find(stateHash)) PlaySound(*sound).LetPlayOut();
}

void AudioController::Disabled() {
    ClearPrivates();
    StateBehaviour::Disabled();
}

void SonorizeState::OnStateEnter(Animator& animator, const AnimatorState& state, int) {
    // An animated object without an AudioController just stays silent.
    if (auto* controller = animator.Object().Get<AudioController>()) controller->OnEnterState(state.nameHash);
}
void SonorizeState::OnStateExit(Animator& animator, const AnimatorState& state, int) {
    if (auto* controller = animator.Object().Get<AudioController>()) controller->OnExitState(state.nameHash);
}

ELEMENT(AudioController)
    .Like("StateBehaviour")
    .Value("sounds", [](AudioController& controller, const std::string& text) { ReadSounds(text, controller.onEnter); })
    .Value("exitSounds",
           [](AudioController& controller, const std::string& text) { ReadSounds(text, controller.onExit); })
    .Value("useLocalSource", &AudioController::useLocalSource);
ELEMENT(SonorizeState);

}  // namespace Corvane
