#pragma once

#include <optional>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Sound/SoundClip.h"

namespace Corvane {

class SoundMixer;

// Plays one sound, and any number of short ones beside it. Times are real ones: sounds go on while the game stands.
class SoundSource : public Component {
public:
    SoundClipPtr clip;
    bool loops = false;
    float volume = 1;
    bool muted = false;
    std::shared_ptr<const SoundMixer> mixer;  // none: only its own volume counts
    std::string group;                        // of the mixer

    void Play(float delay = 0);  // the clip, from its start
    void Stop();                 // the short ones too
    void Pause();
    void Unpause();
    bool IsPlaying() const { return main_ && !paused_; }  // also while it waits for its delay
    float Position() const;                               // seconds
    void PlayOneShot(SoundClipPtr shot, float shotVolume, float delay = 0);

    void Disabled() { Stop(); }
    void Update();

private:
    struct Voice {
        SoundClipPtr clip;
        float volume = 1;
        bool loops = false;
        double start = 0;        // real time, moved on by pauses
        bool sounds = false;     // it has begun
        unsigned handle = 0;     // of the device
        float deviceVolume = 0;  // as the device has it
    };
    bool Step(Voice& voice, float level) const;  // false when it is over

    std::optional<Voice> main_;
    std::vector<Voice> shots_;
    bool paused_ = false;
    double pausedAt_ = 0;
};

}  // namespace Corvane
