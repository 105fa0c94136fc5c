/*
 * Runs the sounds of one source by the clock. Play and PlayOneShot note a voice; Update passes it
 * to Step, which starts it when its delay is over and its clip is ready, follows volume changes
 * and ends it after the clip's length. The device is never asked whether a sound has ended, so a
 * voice with handle 0 lasts as long as a heard one. Update has to be called regularly.
 */
#include "Engine/Sound/SoundSource.h"

#include <cmath>

#include "Engine/Engine.h"
#include "Engine/Sound/SoundDevice.h"
#include "Engine/Sound/SoundMixer.h"

namespace Corvane {

void SoundSource::Play(float delay) {
    if (main_) SoundDevice::Stop(main_->handle);
    main_.reset();
    paused_ = false;
    if (clip) main_ = Voice{.clip = clip, .loops = loops, .start = Clock::RealTime() + delay};
    Update();
}

void SoundSource::PlayOneShot(SoundClipPtr shot, float shotVolume, float delay) {
    if (!shot) return;
    shots_.push_back({.clip = std::move(shot), .volume = shotVolume, .start = Clock::RealTime() + delay});
    Update();
}

void SoundSource::Stop() {
    if (main_) SoundDevice::Stop(main_->handle);
    for (const Voice& shot : shots_) SoundDevice::Stop(shot.handle);
    main_.reset();
    shots_.clear();
    paused_ = false;
}

void SoundSource::Pause() {
    // A second Pause must not move `pausedAt_`. The short sounds go on.
    if (!IsPlaying()) return;
    paused_ = true;
    pausedAt_ = Clock::RealTime();
    SoundDevice::SetPaused(main_->handle, true);
}

void SoundSource::Unpause() {
    if (!main_ || !paused_) return;
    paused_ = false;
    // Begun at 10, paused at 12, resumed at 15: the start becomes 13 and the position is still 2.
    // A delay that was still running keeps its rest in the same way.
    main_->start += Clock::RealTime() - pausedAt_;
    SoundDevice::SetPaused(main_->handle, false);
}

float SoundSource::Position() const {
    if (!main_ || !main_->sounds) return 0;
    const auto passed = static_cast<float>((paused_ ? pausedAt_ : Clock::RealTime()) - main_->start);
    return main_->loops && main_->clip->Seconds() > 0 ? std::fmod(passed, main_->clip->Seconds()) : passed;
}

void SoundSource::Update() {
    if (!main_ && shots_.empty()) return;
    const float level = muted ? 0 : mixer ? mixer->Volume(group) : 1;
    if (main_ && !paused_) {
        main_->volume = volume;
        if (!Step(*main_, level)) main_.reset();
    }
    // The main voice takes over the source's volume; a short one has its own, so the source's is
    // multiplied in here.
    std::erase_if(shots_, [&](Voice& shot) { return !Step(shot, level * volume); });
}

bool SoundSource::Step(Voice& voice, float level) const {
    const double now = Clock::RealTime();
    const float loudness = voice.volume * level;
    if (!voice.sounds) {
        if (now < voice.start || !voice.clip->IsReady()) return true;
        voice.sounds = true;
        // Counted from the real beginning, so a clip that was ready late isn't cut short.
        voice.start = now;
        voice.handle = SoundDevice::Play(*voice.clip, loudness, voice.loops);
        voice.deviceVolume = loudness;
    }
    if (voice.clip->Seconds() <= 0 || (!voice.loops && now >= voice.start + voice.clip->Seconds())) {
        SoundDevice::Stop(voice.handle);
        return false;
    }
    if (loudness != voice.deviceVolume) SoundDevice::SetVolume(voice.handle, voice.deviceVolume = loudness);
    return true;
}

}  // namespace Corvane
