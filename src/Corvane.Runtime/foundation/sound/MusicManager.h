#pragma once

#include <deque>

#include "Corvane.Runtime/foundation/sound/AudioTrack.h"
#include "Corvane.Runtime/foundation/sound/MusicObject.h"
#include "Engine/SceneObject.h"

namespace Corvane {

// Background music. Each track plays one piece at a time; a new one takes its place, fading over if that is wanted.
// Where there is no music to play, nothing happens.
class MusicManager : public Component {
public:
    float fadingTime = 0.5f;  // seconds of real time
    std::shared_ptr<SoundMixer> musicMixer;

    // At once, and forget what was queued.
    void PlayMusicOnce(const MusicObjectPtr& music, bool fade) { PlayNow({music, fade, false}); }
    void PlayMusicLoop(const MusicObjectPtr& music, bool fade) { PlayNow({music, fade, true}); }
    // When the piece on its track has ended, or comes to the end of a loop.
    void PlayMusicNext(const MusicObjectPtr& music, bool fade) { Queue({music, fade, false}); }
    void PlayMusicLoopNext(const MusicObjectPtr& music, bool fade) { Queue({music, fade, true}); }
    void ClearQueue() { musicQueue_.clear(); }
    std::size_t MusicQueueLength() const { return musicQueue_.size(); }

    bool IsPlaying() const;
    void PauseMusic();
    void ResumeMusic();
    void StopMusic();
    void StopTrack(const std::string& trackName);

    void MuteTrack(const std::string& trackName, bool isMuted, bool fade);
    bool IsTrackMuted(const std::string& trackName) { return GetTrack(trackName).audio->IsMuted(); }

    bool IsMuted() const;                 // the player's choice
    void MuteMusic() { SetMuted(true); }  // both are kept for the next start
    void UnmuteMusic() { SetMuted(false); }

    void ApplySnapshot(const std::string& snapShot, float delay);  // nothing when the mixer has none of that name
    void ApplySnapshotOnTrack(const std::string& track, const std::string& snapShot, float delay);  // on its mixer

    void Update();

private:
    struct Piece {
        MusicObjectPtr music;
        bool fade, loop;
    };
    struct Track {
        std::unique_ptr<AudioTrack> audio;
        float fullVolume = 1;     // of its music
        float from = 1, to = 1;   // the last fade
        double start = 0;         // of that, in real time
        bool isReplaced = false;  // another one of that name fades in

        void Fade(float newFrom, float newTo);
    };

    void PlayNow(Piece piece);
    void Queue(Piece piece);
    void StartPieces();
    void Start(const Piece& piece);
    void StepFades();
    Track& GetTrack(const std::string& trackName);  // made when it is new
    Track& AddTrack(const std::string& name);
    void SetMuted(bool muted);

    std::vector<Track> tracks_;
    std::deque<Piece> starting_;    // wait for the cross-fade before them, or for their clip
    std::deque<Piece> musicQueue_;  // wait for the end of the music before them
    double crossFadeEnd_ = 0;
    bool musicPaused_ = false;
};

// Plays a piece as long as its object is switched on.
class PlayMusic : public Component {
public:
    MusicObjectPtr music;
    bool loop = true, fade = true;

    void Created();
    void Enabled();
    void Disabled();

private:
    Ref<MusicManager> musicManager_;
};

}  // namespace Corvane
