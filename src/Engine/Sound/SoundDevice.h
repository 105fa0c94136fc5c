#pragma once

namespace Corvane {

class SoundClip;

// The loudspeaker. Only this folder uses it; other code plays through a SoundSource. While it is closed, sounds last as
// long but are silent: in tests, without a window, on a machine without sound.
class SoundDevice {
public:
    static void Open();
    static void Close();
    static void SetQuiet(bool quiet);  // while the game is in the background

private:
    friend class SoundClip;
    friend class SoundSource;

    // Returns the handle of the voice; 0 when the sound isn't heard.
    static unsigned Play(const SoundClip& clip, float volume, bool loops);
    static void SetVolume(unsigned voice, float volume);
    static void SetPaused(unsigned voice, bool paused);
    static void Stop(unsigned voice);
    static void Forget(const SoundClip& clip);
};

}  // namespace Corvane
