/*
 * Loads mixers and tells how loud a group is at this moment. A transition stores one fade per
 * group, and Own works out the volume from the real time whenever it is asked, so nothing has to
 * be updated each frame. A finished fade stays in `fades_` and holds its target until the next
 * transition replaces it.
 */
#include "Engine/Sound/SoundMixer.h"

#include <algorithm>
#include <cmath>

#include "Engine/Engine.h"
#include "Engine/Sound/SoundClip.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Corvane {

RECORD(SoundMixer::Group)
RECORD(SoundMixer::Snapshot)
RECORD(SoundMixer)

std::shared_ptr<SoundMixer> SoundMixer::Find(std::string_view name) {
    try {
        if (const auto text = ReadSoundFile(std::string(name) + ".json"))
            return std::make_shared<SoundMixer>(FromJson<SoundMixer>(*text));
        LOG_WARNING("no mixer " + std::string(name));
    } catch (const Error& error) {
        DebugLogger::LogException(Error("mixer " + std::string(name) + ": " + error.what()));
    }
    return nullptr;
}

bool SoundMixer::HasGroup(std::string_view name) const {
    return std::ranges::find(groups, name, &Group::name) != groups.end();
}

const SoundMixer::Snapshot* SoundMixer::FindSnapshot(std::string_view name) const {
    const auto found = std::ranges::find(snapshots, name, &Snapshot::name);
    return found == snapshots.end() ? nullptr : &*found;
}

// The volume without Master. A group that the mixer doesn't have counts as 1.
float SoundMixer::Own(std::string_view group) const {
    if (const auto fade = std::ranges::find(fades_, group, &Fade::group); fade != fades_.end()) {
        const double passed = Clock::RealTime() - fade->start;
        const double share = fade->seconds > 0 ? std::clamp(passed / fade->seconds, 0.0, 1.0) : 1;
        // The exact target: a fade to 0 ends in true silence, not at the floor used below.
        if (share >= 1) return fade->to;
        // Even steps in decibels. Groups that trade volume would be too loud together on the way otherwise.
        constexpr float silence = 0.001f;
        const float from = std::max(fade->from, silence), to = std::max(fade->to, silence);
        // From 1 to 0 in 2 seconds, after 1 second: 1 * (0.001 / 1)^0.5, about 0.03.
        return from * std::pow(to / from, static_cast<float>(share));
    }
    const auto found = std::ranges::find(groups, group, &Group::name);
    return found == groups.end() ? 1 : found->volume;
}

float SoundMixer::Volume(std::string_view group) const {
    // Master isn't applied to itself: 0.5 would become 0.25.
    return group == "Master" ? Own(group) : Own(group) * Own("Master");
}

void SoundMixer::ApplySnapshot(std::string_view name, float seconds) {
    if (const Snapshot* snapshot = FindSnapshot(name)) TransitionTo(*snapshot, seconds);
}

void SoundMixer::TransitionTo(const Snapshot& snapshot, float seconds) {
    // Built aside because Own still reads the old fades: a transition that interrupts another
    // starts from the volume reached so far.
    std::vector<Fade> fades;
    for (const Group& group : groups) {
        const auto wanted = std::ranges::find(snapshot.groups, group.name, &Group::name);
        // A group that the snapshot leaves out returns to its own volume in the mixer.
        const float to = wanted == snapshot.groups.end() ? group.volume : wanted->volume;
        fades.push_back({group.name, Own(group.name), to, Clock::RealTime(), seconds});
    }
    fades_ = std::move(fades);
}

}  // namespace Corvane
