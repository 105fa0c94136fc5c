#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Animation/AnimationClip.h"
#include "Engine/Component.h"

namespace Corvane {

using ClipPtr = std::shared_ptr<const AnimationClip>;

// Plays clips on its object, one at a time.
class ClipPlayer : public Component {
public:
    bool playsAtStart = true;  // the first clip, when it is switched on

    void Add(ClipPtr clip, std::string name);  // replaces a clip of the same name
    const ClipPtr* Find(std::string_view name) const;
    // Without a name it plays the first clip. Returns false when there is no such clip.
    bool Play(std::string_view name = {});
    void Stop();  // the object keeps its current values

    const ClipPtr& Playing() const { return playing_; }  // null when none plays

    void Enabled();
    void Disabled() { Stop(); }
    void Animate();

private:
    struct Entry {
        std::string name;
        ClipPtr clip;
    };
    std::vector<Entry> clips_;
    ClipPtr playing_;
    ClipRun run_;
    float time_ = 0;
    int plays_ = 0;
};

}  // namespace Corvane
