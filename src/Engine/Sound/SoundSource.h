#pragma once

#include <optional>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Sound/SoundClip.h"

namespace Corvane {

class SoundMixer;

// Plays one main sound, and any number of short ones beside it. It uses real time: sounds go on while the game is
// paused.
class SoundSource : public Component {
public:
    SoundClipPtr clip;
    bool loops = false;
    float volume = 1;
    bool muted = false;
    std::shared_ptr<const SoundMixer> mixer;  // null: only the source's own volume counts
    std::string group;                        // of the mixer

    void Play(float delay = 0);  // the clip, from its start
    void Stop();                 // also stops the short sounds
    void Pause();
    void Unpause();
    bool IsPlaying() const { return main_ && !paused_; }  // also true during its delay
    float Position() const;                               // seconds
    void PlayOneShot(SoundClipPtr shot, float shotVolume, float delay = 0);

    void Disabled() { Stop(); }
    void Update();

private:
    struct Voice {
        SoundClipPtr clip;
        float volume = 1;
        bool loops = false;
        double start = 0;        // start in real time, shifted by pauses
        bool sounds = false;     // it has begun
        unsigned handle = 0;     // of the device
        float deviceVolume = 0;  // as the device has it
    };
    bool Step(Voice& voice, float level) const;  // returns false when the voice has ended

    std::optional<Voice> main_;
    std::vector<Voice> shots_;
    bool paused_ = false;
    double pausedAt_ = 0;
};

}  // namespace Corvane
