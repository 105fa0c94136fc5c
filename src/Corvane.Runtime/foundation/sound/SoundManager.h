#pragma once

#include "Corvane.Runtime/foundation/sound/AudioPlayer.h"
#include "Corvane.Runtime/foundation/sound/AudioTrack.h"

namespace Corvane {

// Plays sounds that belong to no object, and stores the player's choice to mute all sounds.
class SoundManager : public Component {
public:
    static SoundManager* Instance();  // the newest instance; null when there is none

    std::shared_ptr<SoundMixer> sfxMaster;

    AudioTrack& GetTrack(const std::string& trackName);  // creates the track if it is new; an empty name means "Master"
    SoundEventSources PlayEvent(const SoundEventPtr& event) { return GlobalPlayer().PlaySound(event); }
    AudioPlayer& GlobalPlayer() const { return *globalPlayer_; }

    const SoundMixer::Snapshot* GetSnapShot(const std::string& name) const;
    void ApplySnapshot(const std::string& snapShot, float delay);  // does nothing when the mixer has no such snapshot

    bool IsMuted() const { return isMuted_; }
    void Mute() { SetMuted(true); }  // both choices are stored for the next start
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

// The parent of the mixers of sounds and music.
class AudioManager : public Component {
public:
    std::shared_ptr<SoundMixer> masterMixer;
    void ApplySnapshot(const std::string& snapShot, float delay);
};

}  // namespace Corvane
