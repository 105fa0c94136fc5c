#pragma once

#include "Corvane.Runtime/foundation/sound/SoundEvent.h"
#include "Engine/SceneObject.h"
#include "Engine/Sound/SoundSource.h"

namespace Corvane {

// What plays for one event, as long as somebody holds it: then it stops. Empty when nothing does that could be stopped.
class SoundEventSources {
public:
    SoundEventSources() = default;
    SoundEventSources(SoundEventSources&& other) noexcept = default;
    SoundEventSources& operator=(SoundEventSources&& other) noexcept;
    ~SoundEventSources() { Dispose(); }

    void Dispose();
    void LetPlayOut();  // only what would never end is stopped
    explicit operator bool() const { return !sources_.empty(); }

private:
    friend class AudioPlayer;
    std::vector<Ref<SoundSource>> sources_;
    std::shared_ptr<const bool> held_;  // as long as it lives, nobody else gets the sources
};

// Plays events on sources of its own object. Short sounds go to a track of the SoundManager instead, where it may.
class AudioPlayer : public Component {
public:
    bool AllowOneShot = false;

    SoundEventSources PlaySound(const SoundEventPtr& event);
    void PlaySoundEvent(const std::string& event);  // for animations: short sounds only
    MESSAGES(PlaySoundEvent)

    bool IsMuted() const;  // itself, or all sounds
    void Mute();
    void Unmute();
    void ApplyMute();  // to what plays already
    void StopLocalSources();

    void Disabled() { StopLocalSources(); }

private:
    struct Local {
        Ref<SoundSource> source;
        std::weak_ptr<const bool> held;
    };
    SoundSource* PlayCue(SoundCue& cue, bool onlyOneShot);
    Local& TakeSource();

    std::vector<Local> localSources_;
    bool localMute_ = false;
};

}  // namespace Corvane
