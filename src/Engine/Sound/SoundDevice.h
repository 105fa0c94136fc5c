#pragma once

namespace Corvane {

class SoundClip;

// The loudspeaker. Only this folder plays on it; everybody else has a SoundSource. While it is closed sounds take their
// time all the same, and nobody hears them: in tests, without a window, on a machine without sound.
class SoundDevice {
public:
    static void Open();
    static void Close();
    static void SetQuiet(bool quiet);  // while the game is in the background

private:
    friend class SoundClip;
    friend class SoundSource;

    // 0 when it isn't heard.
    static unsigned Play(const SoundClip& clip, float volume, bool loops);
    static void SetVolume(unsigned voice, float volume);
    static void SetPaused(unsigned voice, bool paused);
    static void Stop(unsigned voice);
    static void Forget(const SoundClip& clip);
};

}  // namespace Corvane
