#pragma once

#include "Corvane.Runtime/foundation/sound/AudioPlayer.h"
#include "Corvane.Runtime/foundation/sound/AudioTrack.h"

namespace Corvane {

// The sounds of the game that belong to no object, and the player's choice to hear sounds at all.
class SoundManager : public Component {
public:
    static SoundManager* Instance();  // the latest one; null when there is none

    std::shared_ptr<SoundMixer> sfxMaster;

    AudioTrack& GetTrack(const std::string& trackName);  // made when it is new; an empty name means "Master"
    SoundEventSources PlayEvent(const SoundEventPtr& event) { return GlobalPlayer().PlaySound(event); }
    AudioPlayer& GlobalPlayer() const { return *globalPlayer_; }

    const SoundMixer::Snapshot* GetSnapShot(const std::string& name) const;
    void ApplySnapshot(const std::string& snapShot, float delay);  // nothing when the mixer has none of that name

    bool IsMuted() const { return isMuted_; }
    void Mute() { SetMuted(true); }  // both are kept for the next start
    void Unmute() { SetMuted(false); }

    void Created();
    void AppPaused(bool paused);

private:
    void SetMuted(bool muted);

    std::vector<std::unique_ptr<AudioTrack>> tracks_;
    Ref<AudioPlayer> globalPlayer_;
    bool isMuted_ = false;
};

// Plays an event each time its object is switched on, until it is switched off.
class PlaySound : public Component {
public:
    SoundEventPtr sound;

    void Enabled() { hasPlayed_ = false; }
    void Update();
    void Disabled() { sources_.Dispose(); }

private:
    SoundEventSources sources_;
    bool hasPlayed_ = false;
};

// The mixer above those of sounds and music.
class AudioManager : public Component {
public:
    std::shared_ptr<SoundMixer> masterMixer;
    void ApplySnapshot(const std::string& snapShot, float delay);
};

}  // namespace Corvane
