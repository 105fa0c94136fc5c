#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

namespace Corvane {

// How loud the groups of sounds are: effects of the interface, of a match, voices. "Master" goes over all of them.
// Written as content/sounds/NAME.json.
class SoundMixer {
public:
    struct Group {
        std::string name;
        float volume = 1;
        FIELDS(Group, name, volume)
    };
    // A named set of volumes: those of a match, or of a quiet popup.
    struct Snapshot {
        std::string name;
        std::vector<Group> groups;
        FIELDS(Snapshot, name, groups)
    };
    std::vector<Group> groups;
    std::vector<Snapshot> snapshots;
    FIELDS(SoundMixer, groups, snapshots)

    // Null, with a warning, when there is none.
    static std::shared_ptr<SoundMixer> Find(std::string_view name);

    bool HasGroup(std::string_view name) const;
    float Volume(std::string_view group) const;  // the current volume, multiplied by that of Master
    const Snapshot* FindSnapshot(std::string_view name) const;
    // Fades to a snapshot of this mixer.
    void TransitionTo(const Snapshot& snapshot, float seconds);
    void ApplySnapshot(std::string_view name, float seconds);  // does nothing when there is no snapshot of that name

private:
    struct Fade {
        std::string group;
        float from, to;
        double start, seconds;  // real time
    };
    float Own(std::string_view group) const;

    std::vector<Fade> fades_;
};

}  // namespace Corvane
