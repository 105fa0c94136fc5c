#pragma once

#include "Engine/SceneObject.h"
#include "Engine/Sound/SoundMixer.h"
#include "Engine/Sound/SoundSource.h"

namespace Corvane {

// A place in the mixer that plays one clip, and short sounds beside it. It has a source of its own.
class AudioTrack {
public:
    AudioTrack(SoundSource& source, std::string name) : source_(&source), name_(std::move(name)) {}
    ~AudioTrack() { Dispose(); }
    AudioTrack(const AudioTrack&) = delete;
    AudioTrack& operator=(const AudioTrack&) = delete;

    const std::string& Name() const { return name_; }
    float Volume() const { return source_->volume; }
    void SetVolume(float volume) { source_->volume = volume; }

    void PlayClip(SoundClipPtr clip, bool loop);
    void PlayOneShot(SoundClipPtr clip, float volume) { PlayOneShotWithDelay(std::move(clip), volume, 0); }
    void PlayOneShotWithDelay(SoundClipPtr clip, float volume, float delay);
    void Pause() { source_->Pause(); }
    void Unpause() { source_->Unpause(); }
    void Stop() { source_->Stop(); }
    bool IsPlaying() const { return source_->IsPlaying(); }
    bool IsOverNextFrame() const;  // true when the next sound has to begin now to follow without a gap

    void Mute() { source_->muted = true; }
    void Unmute() { source_->muted = false; }
    bool IsMuted() const { return source_->muted; }

    void Dispose();

private:
    Ref<SoundSource> source_;
    std::string name_;
};

// Creates tracks on one object. A track plays in the mixer's group of the same name, if there is one.
class AudioTrackFactory {
public:
    AudioTrackFactory(SceneObject& object, std::shared_ptr<const SoundMixer> mixer)
        : object_(&object), mixer_(std::move(mixer)) {}
    std::unique_ptr<AudioTrack> CreateTrack(const std::string& trackName, bool mute) const;

private:
    Ref<SceneObject> object_;
    std::shared_ptr<const SoundMixer> mixer_;
};

}  // namespace Corvane
