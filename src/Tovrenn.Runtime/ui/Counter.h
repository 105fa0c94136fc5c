#pragma once

#include "Corvane.Runtime/foundation/sound/AudioPlayer.h"
#include "Engine/Routine.h"
#include "Engine/Text/Label.h"

namespace Korrund {

// Counts down to 0, one number a second, and then disappears. Each number sets the animator's trigger "count".
class Counter : public Component {
public:
    Ref<Label> text;
    PARTS(text)

    int count = 10;                            // the first number, shown when the object is activated
    std::vector<SoundEventPtr> sounds;         // indexed by number; missing ones are silent
    void SetSounds(const std::string& names);  // names of the sounds for 0, 1, …: "go one two"

    void Enabled();

private:
    Routine Run();
    SoundEventSources sound_;
};

}  // namespace Korrund
