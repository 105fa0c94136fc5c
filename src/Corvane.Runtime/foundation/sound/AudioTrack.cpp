/*
 * Wraps one SoundSource as a named mixer track, and creates such tracks on a shared object.
 */
#include "Corvane.Runtime/foundation/sound/AudioTrack.h"

#include "Engine/Engine.h"

namespace Corvane {

void AudioTrack::PlayClip(SoundClipPtr clip, bool loop) {
    source_->clip = std::move(clip);
    source_->loops = loop;
    source_->Play();
}

void AudioTrack::PlayOneShotWithDelay(SoundClipPtr clip, float volume, float delay) {
    source_->PlayOneShot(std::move(clip), volume, delay);
}

bool AudioTrack::IsOverNextFrame() const {
    const float position = source_->Position();  // 0 while the clip is being decoded
    // The clip is read after IsPlaying holds. At 0.02 s a frame, a 120 s clip counts as over
    // beyond 119.98 s.
    return source_->IsPlaying() && position > 0 && position > source_->clip->Seconds() - Clock::RealDeltaTime();
}

void AudioTrack::Dispose() {
    // Clearing the reference lets the destructor call this again after an explicit Dispose.
    if (source_) source_->Destroy();
    source_ = nullptr;
}

std::unique_ptr<AudioTrack> AudioTrackFactory::CreateTrack(const std::string& trackName, bool mute) const {
    auto& source = object_->Add<SoundSource>();
    source.muted = mute;
    source.mixer = mixer_;
    source.group = trackName;
    return std::make_unique<AudioTrack>(source, trackName);
}

}  // namespace Corvane
