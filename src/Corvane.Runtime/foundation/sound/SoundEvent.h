#pragma once

#include "Engine/Sound/SoundClip.h"
#include "base/Fields.h"

namespace Corvane {

// One sound of an event: it plays one of its clips.
struct SoundCue {
    std::vector<std::string> soundClips;  // by name
    float volume = 1, delay = 0;          // seconds
    bool loop = false;
    bool randomize = true;                   // off: one after the other
    float cooldownMin = 0, cooldownMax = 0;  // range in seconds during which it isn't played again
    std::string track;                       // a group of the mixer; empty: "Master"
    FIELDS(SoundCue, soundClips, volume, delay, loop, randomize, cooldownMin, cooldownMax, track)

    void Load();                 // starts decoding its clips, so that the first sound is on time
    SoundClipPtr RequestClip();  // the clip to play; null during the cool-down

private:
    std::vector<SoundClipPtr> clips_;
    double lastCall_ = 0;
    float currentCooldown_ = 0;
    std::size_t index_ = 0;
};

// The sounds that play together for one occasion. All are written in content/sounds/events.json:
//
//     [{"name": "tap", "cues": [{"soundClips": ["tap1", "tap2"], "volume": 0.6, "track": "Interface"}]}]
struct SoundEvent {
    std::string name;
    std::vector<SoundCue> cues;
    FIELDS(SoundEvent, name, cues)

    bool HasClip() const;

    // Finds an event by name. All users share it, with its cool-downs. Null, with a warning, when there is none.
    static std::shared_ptr<SoundEvent> Find(std::string_view name);
};

using SoundEventPtr = std::shared_ptr<SoundEvent>;

bool FromText(std::string_view text, SoundEventPtr& event);  // in a scene file: by name

}  // namespace Corvane
