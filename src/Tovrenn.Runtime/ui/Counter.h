#pragma once

#include "Corvane.Runtime/foundation/sound/AudioPlayer.h"
#include "Engine/Routine.h"
#include "Engine/Text/Label.h"

namespace Korrund {

// Counts down to 0, a second a number, and is gone then. Each number sets the animator's trigger "count".
class Counter : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> text;
    PARTS(text)

    int count = 10;                              // the first number, when it is switched on
    std::vector<Corvane::SoundEventPtr> sounds;  // by number; those that lack are silent
    void SetSounds(const std::string& names);    // from 0 on: "go one two"

    void Enabled();

private:
    Corvane::Routine Run();
    Corvane::SoundEventSources sound_;
};

}  // namespace Korrund
