/*
 * Plays the cues of a sound event and decides who controls the sounds. One-shots go to a
 * SoundManager track and can't be stopped from here; the others get a SoundSource on the player's
 * own object, recycled by TakeSource. PlaySound returns a handle whose shared token reserves those
 * sources: localSources_ watches it weakly, so a source is free again once the handle is gone and
 * the sound has ended.
 */
#include "Corvane.Runtime/foundation/sound/AudioPlayer.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

SoundEventSources& SoundEventSources::operator=(SoundEventSources&& other) noexcept {
    if (this == &other) return *this;
    // The sounds held so far must stop before their list is overwritten, or this handle could no
    // longer stop them.
    Dispose();
    sources_ = std::exchange(other.sources_, {});
    held_ = std::exchange(other.held_, nullptr);
    return *this;
}

void SoundEventSources::Dispose() {
    for (const Ref<SoundSource>& source : std::exchange(sources_, {}))
        if (source) source->Stop();
    held_ = nullptr;
}

void SoundEventSources::LetPlayOut() {
    // Forgetting the sources that don't loop leaves Dispose just the loops to stop.
    std::erase_if(sources_, [](const Ref<SoundSource>& source) { return !source || !source->loops; });
    Dispose();
}

SoundEventSources AudioPlayer::PlaySound(const SoundEventPtr& event) {
    SoundEventSources playing;
    if (!event) return playing;
    for (SoundCue& cue : event->cues)
        if (SoundSource* source = PlayCue(cue, false)) {
            if (!playing.held_) playing.held_ = std::make_shared<bool>(true);
            playing.sources_.push_back(source);
            // One token covers the whole event. The search succeeds because TakeSource returns an
            // entry of localSources_.
            std::ranges::find(localSources_, source, &Local::source)->held = playing.held_;
        }
    return playing;
}

void AudioPlayer::PlaySoundEvent(const std::string& event) {
    if (const SoundEventPtr found = SoundEvent::Find(event))
        for (SoundCue& cue : found->cues) PlayCue(cue, true);
}

SoundSource* AudioPlayer::PlayCue(SoundCue& cue, bool onlyOneShot) {
    const bool isOneShot = AllowOneShot && !cue.loop;
    // PlaySoundEvent keeps no handle, so a cue that needs its own source is refused before one is
    // taken.
    if (onlyOneShot && !isOneShot) return nullptr;
    SoundClipPtr clip = cue.RequestClip();
    if (!clip) return nullptr;
    SoundManager* const manager = SoundManager::Instance();
    if (isOneShot) {
        if (manager) manager->GetTrack(cue.track).PlayOneShotWithDelay(std::move(clip), cue.volume, cue.delay);
        return nullptr;
    }
    SoundSource& source = *TakeSource().source;
    source.clip = std::move(clip);
    source.volume = cue.volume;
    source.loops = cue.loop;
    source.muted = IsMuted();
    source.mixer = manager ? manager->sfxMaster : nullptr;
    source.group = cue.track.empty() ? "Master" : cue.track;
    source.Play(cue.delay);
    return &source;
}

AudioPlayer::Local& AudioPlayer::TakeSource() {
    // A silent source may still be reserved, for instance by a handle whose sound has ended, so
    // both checks count.
    for (Local& local : localSources_)
        if (local.source && local.held.expired() && !local.source->IsPlaying()) return local;
    return localSources_.emplace_back(Local{&Object().Add<SoundSource>(), {}});
}

bool AudioPlayer::IsMuted() const {
    return localMute_ || (SoundManager::Instance() && SoundManager::Instance()->IsMuted());
}

void AudioPlayer::Mute() {
    localMute_ = true;
    ApplyMute();
}

void AudioPlayer::Unmute() {
    localMute_ = false;
    ApplyMute();
}

void AudioPlayer::ApplyMute() {
    for (const Local& local : localSources_)
        if (local.source) local.source->muted = IsMuted();
}

void AudioPlayer::StopLocalSources() {
    for (const Local& local : localSources_)
        if (local.source) local.source->Stop();
}

ELEMENT(AudioPlayer).Value("AllowOneShot", &AudioPlayer::AllowOneShot);

}  // namespace Corvane
