/*
 * Plays one clip at a time from a list of named clips, without states or ways. Play and Stop
 * change `plays_`, by which Animate notices that a call has ended or replaced the clip it is
 * working on.
 */
#include "Engine/Animation/ClipPlayer.h"

#include <cmath>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void ClipPlayer::Add(ClipPtr clip, std::string name) {
    if (!clip) return;
    for (Entry& entry : clips_)
        if (entry.name == name) {
            // The entry keeps its place, which matters because an empty name finds the first one.
            entry.clip = std::move(clip);
            return;
        }
    clips_.push_back({std::move(name), std::move(clip)});
}

const ClipPtr* ClipPlayer::Find(std::string_view name) const {
    for (const Entry& entry : clips_)
        if (name.empty() || entry.name == name) return &entry.clip;
    return nullptr;
}

bool ClipPlayer::Play(std::string_view name) {
    const ClipPtr* found = Find(name);
    if (!found) return false;
    playing_ = *found;
    time_ = 0;
    plays_++;
    run_ = ClipRun(Object(), *playing_);
    run_.Show(0);
    return true;
}

void ClipPlayer::Stop() {
    playing_ = nullptr;
    plays_++;
}

void ClipPlayer::Enabled() {
    if (playsAtStart) Play();
}

void ClipPlayer::Animate() {
    const ClipPtr clip = playing_;
    if (!clip) return;
    // At time 0 this is -1, so that calls at 0 are made too.
    const float before = time_ > 0 ? time_ : -1;
    const int play = plays_;
    time_ += Clock::DeltaTime();
    const bool ends = time_ >= clip->seconds;
    run_.Show(time_);
    clip->MakeCalls(&Object(), before, time_, [&] { return plays_ == play; });
    // A call may have started another clip, whose time must not be touched here.
    if (!ends || plays_ != play) return;
    if (clip->loops && clip->seconds > 0)
        time_ = std::fmod(time_, clip->seconds);
    else
        Stop();
}

ELEMENT(ClipPlayer)
    .Value("clip", [](ClipPlayer& player, const std::string& name) { player.Add(AnimationClip::Find(name), name); })
    .Value("playsAtStart", &ClipPlayer::playsAtStart);

}  // namespace Corvane
