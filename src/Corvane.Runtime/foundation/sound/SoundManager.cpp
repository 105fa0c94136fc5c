/*
 * Holds the choice to mute and passes it on to the global player, the tracks and the audio players
 * in open scenes. Created must run first: it makes the manager available through Instance, reads
 * the stored choice and sets globalPlayer_, which PlayEvent and SetMuted dereference. PlaySound
 * finds the manager through Instance and plays its event there.
 */
#include "Corvane.Runtime/foundation/sound/SoundManager.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "Engine/Sound/SoundDevice.h"

namespace Corvane {
namespace {

Ref<SoundManager> latest;

}  // namespace

SoundManager* SoundManager::Instance() {
    return latest.Get();
}

void SoundManager::Created() {
    latest = this;
    isMuted_ = DeviceKeys::Sound.Get() == 0;
    globalPlayer_ = &Object().GetOrAdd<AudioPlayer>();
    globalPlayer_->AllowOneShot = true;
}

void SoundManager::AppPaused(bool paused) {
    SoundDevice::SetQuiet(paused);
}

AudioTrack& SoundManager::GetTrack(const std::string& trackName) {
    const std::string name = trackName.empty() ? "Master" : trackName;
    for (const auto& track : tracks_)
        if (track->Name() == name) return *track;
    // A track made while sounds are off starts muted. The vector holds pointers, so references
    // handed out earlier stay valid when it grows.
    return *tracks_.emplace_back(AudioTrackFactory(Object(), sfxMaster).CreateTrack(name, isMuted_));
}

const SoundMixer::Snapshot* SoundManager::GetSnapShot(const std::string& name) const {
    return sfxMaster ? sfxMaster->FindSnapshot(name) : nullptr;
}

void SoundManager::ApplySnapshot(const std::string& snapShot, float delay) {
    if (sfxMaster) sfxMaster->ApplySnapshot(snapShot, delay);
}

// Stores 0 for muted and 1 for audible; Created compares the stored value with 0 at the next
// start.
void SoundManager::SetMuted(bool muted) {
    DeviceKeys::Sound.Set(muted ? 0 : 1);
    isMuted_ = muted;
    muted ? globalPlayer_->Mute() : globalPlayer_->Unmute();
    for (const auto& track : tracks_) muted ? track->Mute() : track->Unmute();
    for (const auto& scene : Scenes::Open())  // a loop belongs to the screen that plays it, and ends with it
        for (const auto& root : scene->Roots())
            for (AudioPlayer* player : root->GetAllInChildren<AudioPlayer>()) player->ApplyMute();
}

void PlaySound::Update() {
    // The flag is set before sound and manager are checked, so if one is missing there is no
    // second try until Enabled clears the flag.
    if (std::exchange(hasPlayed_, true)) return;
    sources_.Dispose();
    if (sound && SoundManager::Instance()) sources_ = SoundManager::Instance()->PlayEvent(sound);
}

void AudioManager::ApplySnapshot(const std::string& snapShot, float delay) {
    if (masterMixer) masterMixer->ApplySnapshot(snapShot, delay);
}

ELEMENT(SoundManager).Value("mixer", [](SoundManager& manager, const std::string& name) {
    manager.sfxMaster = SoundMixer::Find(name);
});
ELEMENT(PlaySound).Value("sound", &PlaySound::sound);
ELEMENT(AudioManager).Value("mixer", [](AudioManager& manager, const std::string& name) {
    manager.masterMixer = SoundMixer::Find(name);
});

}  // namespace Corvane
