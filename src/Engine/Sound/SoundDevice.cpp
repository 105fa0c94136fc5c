/*
 * Plays clips through OpenAL, with one device and context shared in `speaker`. Play uploads a
 * clip's samples at its first use and gives each sounding its own voice, whose handle the other
 * methods take. Stop and Forget only queue voices and buffers; DeleteFaded frees them during later
 * calls of Play, Stop or Forget. Until Open has succeeded, Play returns 0 and the calls on voices
 * do nothing.
 */
#include "Engine/Sound/SoundDevice.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <chrono>
#include <vector>

#include "Engine/Sound/SoundClip.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

using SteadyClock = std::chrono::steady_clock;

struct FadingVoice {
    ALuint handle;
    SteadyClock::time_point end;
};

struct {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::vector<FadingVoice> fading;  // stopped a moment ago
    std::vector<ALuint> forgotten;    // buffers, which can't be deleted while a voice has them
} speaker;

// Voices go before buffers, so a buffer whose last voice has just faded can go in the same pass.
void DeleteFaded() {
    std::erase_if(speaker.fading, [now = SteadyClock::now()](const FadingVoice& voice) {
        if (voice.end > now) return false;
        alDeleteSources(1, &voice.handle);
        return true;
    });
    std::erase_if(speaker.forgotten, [](ALuint buffer) {
        // Clears an older error, so that the check below speaks of this deletion alone. A buffer
        // still in use stays queued for the next pass.
        alGetError();
        alDeleteBuffers(1, &buffer);
        return alGetError() == AL_NO_ERROR;
    });
}

}  // namespace

void SoundDevice::Open() {
    if (speaker.context) return;
    speaker.device = alcOpenDevice(nullptr);
    speaker.context = speaker.device ? alcCreateContext(speaker.device, nullptr) : nullptr;
    if (!speaker.context) {
        LOG_WARNING("no audio device can be opened");
        // The device may be open although the context failed; Close releases it and resets both
        // pointers.
        Close();
        return;
    }
    alcMakeContextCurrent(speaker.context);
}

void SoundDevice::Close() {
    alcMakeContextCurrent(nullptr);
    if (speaker.context) alcDestroyContext(speaker.context);
    if (speaker.device) alcCloseDevice(speaker.device);
    speaker = {};
}

void SoundDevice::SetQuiet(bool quiet) {
    // The listener's gain scales the whole output, so the voices keep their own volumes meanwhile.
    if (speaker.context) alListenerf(AL_GAIN, quiet ? 0 : 1);
}

unsigned SoundDevice::Play(const SoundClip& clip, float volume, bool loops) {
    const SoundSamples& samples = clip.samples_;
    if (!speaker.context || samples.data.empty()) return 0;
    if (!clip.buffer_) {
        alGenBuffers(1, &clip.buffer_);
        const ALenum format = samples.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16;
        alBufferData(clip.buffer_, format, samples.data.data(),
                     static_cast<ALsizei>(samples.data.size() * sizeof(samples.data[0])), samples.rate);
    }
    // Gives faded voices back first, since they count towards the device's limit.
    DeleteFaded();
    ALuint voice = 0;
    alGetError();
    alGenSources(1, &voice);
    if (alGetError() != AL_NO_ERROR) return 0;  // no free voice: the device plays a limited number at once
    alSourcei(voice, AL_BUFFER, static_cast<ALint>(clip.buffer_));
    alSourcei(voice, AL_LOOPING, loops);
    alSourcef(voice, AL_GAIN, volume);
    alSourcePlay(voice);
    return voice;
}

void SoundDevice::SetVolume(unsigned voice, float volume) {
    if (voice && speaker.context) alSourcef(voice, AL_GAIN, volume);
}

void SoundDevice::SetPaused(unsigned voice, bool paused) {
    // alSourcePlay lets a paused voice go on from where it was.
    if (voice && speaker.context) paused ? alSourcePause(voice) : alSourcePlay(voice);
}

// A voice that stopped at full volume would end with a tick. The device takes a moment to turn it down.
void SoundDevice::Stop(unsigned voice) {
    if (!voice || !speaker.context) return;
    alSourcef(voice, AL_GAIN, 0);
    speaker.fading.push_back({voice, SteadyClock::now() + std::chrono::milliseconds(60)});
    DeleteFaded();
}

void SoundDevice::Forget(const SoundClip& clip) {
    if (!clip.buffer_ || !speaker.context) return;
    speaker.forgotten.push_back(clip.buffer_);
    DeleteFaded();
}

}  // namespace Corvane
