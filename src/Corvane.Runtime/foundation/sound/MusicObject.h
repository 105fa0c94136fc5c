#pragma once

#include "Engine/Sound/SoundClip.h"

namespace Corvane {

// A piece of music with its settings. Written as a file *.music:
//
//     {"clip": "lobby", "track": "", "volume": 0.6}
class MusicObject : public Asset {
public:
    SoundClipPtr clip;
    std::string track;  // a group of the music mixer; empty: "Master"
    float volume = 1;
};

using MusicObjectPtr = std::shared_ptr<const MusicObject>;

bool FromText(std::string_view text, MusicObjectPtr& music);  // in a scene file: the name of a clip

}  // namespace Corvane
