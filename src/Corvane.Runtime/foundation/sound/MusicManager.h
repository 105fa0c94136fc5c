#pragma once

#include <deque>
#include <optional>

#include "Corvane.Runtime/foundation/sound/AudioTrack.h"
#include "Corvane.Runtime/foundation/sound/MusicObject.h"
#include "Engine/SceneObject.h"

namespace Corvane {

// Background music. Each track plays one piece at a time; a new one replaces it, with a cross-fade if wanted. A missing
// piece changes nothing.
class MusicManager : public Component {
public:
    float fadingTime = 0.5f;  // seconds of real time
    std::shared_ptr<SoundMixer> musicMixer;

    // Plays at once and clears the queue.
    void PlayMusicOnce(const MusicObjectPtr& music, bool fade) { PlayNow({music, fade, false}); }
    void PlayMusicLoop(const MusicObjectPtr& music, bool fade) { PlayNow({music, fade, true}); }
    // Plays when the present piece of its track has ended, or has reached the end of a loop.
    void PlayMusicNext(const MusicObjectPtr& music, bool fade) { Queue({music, fade, false}); }
    void PlayMusicLoopNext(const MusicObjectPtr& music, bool fade) { Queue({music, fade, true}); }
    void ClearQueue() { musicQueue_.clear(); }
    std::size_t MusicQueueLength() const { return musicQueue_.size(); }

    bool IsPlaying() const;
    void PauseMusic();
    void ResumeMusic();
    void StopMusic(bool fade = false);
    void StopTrack(const std::string& trackName, bool fade = false);

    void MuteTrack(const std::string& trackName, bool isMuted, bool fade);
    bool IsTrackMuted(const std::string& trackName) { return GetTrack(trackName).audio->IsMuted(); }

    bool IsMuted() const;                 // the player's choice
    void MuteMusic() { SetMuted(true); }  // both choices are stored for the next start
    void UnmuteMusic() { SetMuted(false); }

    void ApplySnapshot(const std::string& snapShot, float delay);  // does nothing when the mixer has no such snapshot
    // on the mixer of that track
    void ApplySnapshotOnTrack(const std::string& track, const std::string& snapShot, float delay);

    void Update();

private:
    struct Piece {
        MusicObjectPtr music;
        bool fade, loop;
    };
    struct Track {
        std::unique_ptr<AudioTrack> audio;
        float fullVolume = 1;            // volume of the piece
        float from = 1, to = 1;          // start and end value of the last fade
        double start = 0;                // start of the fade, in real time
        std::optional<double> end = {};  // fades out, and is removed then

        void Fade(float newFrom, float newTo);
        void Leave(float seconds);
        void Stop(float seconds);
    };

    void PlayNow(Piece piece);
    void Queue(Piece piece);
    void StartPieces();
    void Start(const Piece& piece);
    void StepFades();
    Track& GetTrack(const std::string& trackName);  // creates the track if it is new
    Track& AddTrack(const std::string& name);
    void SetMuted(bool muted);

    std::vector<Track> tracks_;
    std::deque<Piece> starting_;    // pieces that wait for the end of a cross-fade or a pause, or for their clip
    std::deque<Piece> musicQueue_;  // pieces that wait for the end of the present one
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
