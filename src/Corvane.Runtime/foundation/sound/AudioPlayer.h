#pragma once

#include "Corvane.Runtime/foundation/sound/SoundEvent.h"
#include "Engine/SceneObject.h"
#include "Engine/Sound/SoundSource.h"

namespace Corvane {

// The sources that play one event. They stop when the last copy of this object is destroyed. Empty when nothing plays
// that could be stopped.
class SoundEventSources {
public:
    SoundEventSources() = default;
    SoundEventSources(SoundEventSources&& other) noexcept = default;
    SoundEventSources& operator=(SoundEventSources&& other) noexcept;
    ~SoundEventSources() { Dispose(); }

    void Dispose();
    void LetPlayOut();  // stops only sounds that loop; the others play to their end
    explicit operator bool() const { return !sources_.empty(); }

private:
    friend class AudioPlayer;
    std::vector<Ref<SoundSource>> sources_;
    std::shared_ptr<const bool> held_;  // reserves the sources while it lives
};

// Plays events on sources of its own object, or short sounds on a track of the SoundManager.
class AudioPlayer : public Component {
public:
    bool AllowOneShot = false;

    [[nodiscard]] SoundEventSources PlaySound(const SoundEventPtr& event);
    void PlaySoundEvent(const std::string& event);  // for animations: short sounds only
    MESSAGES(PlaySoundEvent)

    bool IsMuted() const;  // true when this player or all sounds are muted
    void Mute();
    void Unmute();
    void ApplyMute();  // applies the mute state to playing sources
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
