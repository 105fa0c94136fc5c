/*
 * Plays music on named tracks and moves pieces through two waiting lists. PlayNow puts a piece
 * into starting_, Queue into musicQueue_; Update advances the fades, shifts the front queued piece
 * to starting_ when its track is free or about to end, and lets StartPieces launch what is ready.
 * A cross-fade uses two Track entries of the same name, the older marked by its end time until
 * StepFades erases it. PlayMusic ties a piece to a component's enabled state.
 */
#include "Corvane.Runtime/foundation/sound/MusicManager.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

std::string NameOf(const std::string& trackName) {
    return trackName.empty() ? "Master" : trackName;
}

}  // namespace

void MusicManager::PlayNow(Piece piece) {
    // Checked before ClearQueue, so a missing piece leaves the queue as it is.
    if (!piece.music) return;
    ClearQueue();
    starting_.push_back(std::move(piece));
    StartPieces();
}

void MusicManager::Queue(Piece piece) {
    if (piece.music) musicQueue_.push_back(std::move(piece));
}

void MusicManager::Update() {
    StepFades();
    // While a piece waits in starting_ or a cross-fade runs, nothing leaves the queue, which keeps
    // the pieces in order.
    if (!musicPaused_ && !musicQueue_.empty() && starting_.empty() && Clock::RealTime() >= crossFadeEnd_) {
        // GetTrack passes over leaving tracks and makes a silent one if needed, so a piece for an
        // unused track needn't wait.
        const AudioTrack& before = *GetTrack(musicQueue_.front().music->track).audio;
        if (before.IsOverNextFrame() || !before.IsPlaying()) {
            starting_.push_back(std::move(musicQueue_.front()));
            musicQueue_.pop_front();
        }
    }
    StartPieces();
}

void MusicManager::StartPieces() {
    // Pieces start strictly from the front: one whose clip isn't ready holds back those behind it,
    // and a cross-fade stops the loop until it ends.
    while (!musicPaused_ && !starting_.empty() && Clock::RealTime() >= crossFadeEnd_ &&
           starting_.front().music->clip->IsReady()) {
        const Piece piece = std::move(starting_.front());
        starting_.pop_front();
        Start(piece);
        // Removes a track left with zero seconds now, rather than letting it sound until the next
        // Update.
        StepFades();
    }
}

void MusicManager::Start(const Piece& piece) {
    const MusicObject& music = *piece.music;
    Track* track = &GetTrack(music.track);
    if (track->audio->IsPlaying()) {
        track->Leave(piece.fade ? fadingTime : 0);
        // AddTrack may move the vector's elements, so the old pointer must not be used afterwards.
        track = &AddTrack(track->audio->Name());
    }
    // Kept apart from the fade's goal, which a faded mute sets to 0, so MuteTrack can fade back to
    // it.
    track->fullVolume = music.volume;
    track->Fade(piece.fade ? 0 : music.volume, music.volume);
    track->audio->SetVolume(track->from);
    track->audio->PlayClip(music.clip, piece.loop);
    crossFadeEnd_ = Clock::RealTime() + (piece.fade ? fadingTime : 0);
}

void MusicManager::Track::Fade(float newFrom, float newTo) {
    from = newFrom;
    to = newTo;
    start = Clock::RealTime();
}

void MusicManager::Track::Leave(float seconds) {
    // Starts from the present volume, so a track caught halfway through a fade doesn't jump.
    Fade(audio->Volume(), 0);
    end = start + seconds;
}

void MusicManager::Track::Stop(float seconds) {
    // A track already leaving keeps its end time, so repeated fading stops don't prolong it.
    if (seconds <= 0)
        audio->Stop();
    else if (!end)
        Leave(seconds);
}

void MusicManager::StepFades() {
    const double now = Clock::RealTime();
    std::erase_if(tracks_, [now](const Track& track) { return track.end && now >= *track.end; });
    for (const Track& track : tracks_) {
        // With fadingTime 0.5, 0.2 s into a fade from 0 to 0.6 the share is 0.4 and the volume
        // 0.24. A fadingTime of 0 jumps to the goal and avoids dividing by zero.
        const double share = fadingTime > 0 ? std::min((now - track.start) / fadingTime, 1.0) : 1;
        track.audio->SetVolume(track.from + (track.to - track.from) * static_cast<float>(share));
    }
}

MusicManager::Track& MusicManager::GetTrack(const std::string& trackName) {
    const std::string name = NameOf(trackName);
    for (Track& track : tracks_)
        if (!track.end && track.audio->Name() == name) return track;
    return AddTrack(name);
}

MusicManager::Track& MusicManager::AddTrack(const std::string& name) {
    return tracks_.emplace_back(Track{AudioTrackFactory(Object(), musicMixer).CreateTrack(name, IsMuted())});
}

bool MusicManager::IsPlaying() const {
    return std::ranges::any_of(tracks_, [](const Track& track) { return track.audio->IsPlaying(); });
}

void MusicManager::PauseMusic() {
    if (std::exchange(musicPaused_, true)) return;
    for (const Track& track : tracks_) track.audio->Pause();
}

void MusicManager::ResumeMusic() {
    if (!std::exchange(musicPaused_, false)) return;
    for (const Track& track : tracks_) track.audio->Unpause();
}

void MusicManager::StopMusic(bool fade) {
    ClearQueue();
    starting_.clear();
    for (Track& track : tracks_) track.Stop(fade ? fadingTime : 0);
}

void MusicManager::StopTrack(const std::string& trackName, bool fade) {
    const std::string name = NameOf(trackName);
    // musicQueue_ stays as it is, so a queued piece can still follow on this track.
    std::erase_if(starting_, [&](const Piece& piece) { return NameOf(piece.music->track) == name; });
    for (Track& track : tracks_)
        if (track.audio->Name() == name) track.Stop(fade ? fadingTime : 0);
}

void MusicManager::MuteTrack(const std::string& trackName, bool isMuted, bool fade) {
    Track& track = GetTrack(trackName);
    if (!fade)
        isMuted ? track.audio->Mute() : track.audio->Unmute();
    else if (isMuted)
        track.Fade(track.audio->Volume(), 0);
    else
        track.Fade(0, track.fullVolume);
}

bool MusicManager::IsMuted() const {
    return DeviceKeys::Music.Get() == 0;
}

void MusicManager::SetMuted(bool muted) {
    // AddTrack reads this stored choice, so tracks made later follow it too.
    DeviceKeys::Music.Set(muted ? 0 : 1);
    for (const Track& track : tracks_) muted ? track.audio->Mute() : track.audio->Unmute();
}

void MusicManager::ApplySnapshot(const std::string& snapShot, float delay) {
    if (musicMixer) musicMixer->ApplySnapshot(snapShot, delay);
}

void MusicManager::ApplySnapshotOnTrack(const std::string& track, const std::string& snapShot, float delay) {
    const SoundManager* sounds = SoundManager::Instance();
    for (const auto& mixer : {musicMixer, sounds ? sounds->sfxMaster : nullptr})
        if (mixer && mixer->HasGroup(NameOf(track))) return mixer->ApplySnapshot(snapShot, delay);
}

void PlayMusic::Created() {
    musicManager_ = Scenes::FindComponent<MusicManager>();
}

void PlayMusic::Enabled() {
    if (!musicManager_) return;
    loop ? musicManager_->PlayMusicLoop(music, fade) : musicManager_->PlayMusicOnce(music, fade);
}

void PlayMusic::Disabled() {
    // A piece that plays once is left to reach its end.
    if (musicManager_ && music && loop) musicManager_->StopTrack(music->track);
}

ELEMENT(MusicManager)
    .Value("fadingTime", &MusicManager::fadingTime)
    .Value("mixer",
           [](MusicManager& manager, const std::string& name) { manager.musicMixer = SoundMixer::Find(name); });
ELEMENT(PlayMusic).Value("music", &PlayMusic::music).Value("loop", &PlayMusic::loop).Value("fade", &PlayMusic::fade);

}  // namespace Corvane
