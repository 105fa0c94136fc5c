#include "Engine/Sound/SoundDevice.h"

#include <AL/al.h>
#include <AL/alc.h>

#include "Engine/Sound/SoundClip.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

struct {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
} speaker;

}  // namespace

void SoundDevice::Open() {
    if (speaker.context) return;
    speaker.device = alcOpenDevice(nullptr);
    speaker.context = speaker.device ? alcCreateContext(speaker.device, nullptr) : nullptr;
    if (!speaker.context) {
        LOG_WARNING("no audio device can be opened");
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
    if (voice && speaker.context) paused ? alSourcePause(voice) : alSourcePlay(voice);
}

void SoundDevice::Stop(unsigned voice) {
    if (voice && speaker.context) alDeleteSources(1, &voice);
}

void SoundDevice::Forget(const SoundClip& clip) {
    if (clip.buffer_ && speaker.context) alDeleteBuffers(1, &clip.buffer_);
}

}  // namespace Corvane
