#pragma once

#include <filesystem>
#include <list>
#include <map>
#include <string>
#include <vector>

#include "content/Synthesizer.h"

namespace Corvane {

struct SoundRecipe {
    std::string name;
    std::vector<Note> notes;
    double room = 0;
    double volume = 1;
    double loopSeconds = 0;  // 0: the sound is an effect
    int rounds = 1;          // number of repetitions of a piece of music
};

struct SoundRecipes {
    std::map<std::string, Instrument> instruments;
    std::list<SoundRecipe> sounds;
};

// Reads the XML files of content/sounds; the format is described in its README. Throws an Error that names the file.
SoundRecipes ReadSoundRecipes(const std::filesystem::path& folder);

}  // namespace Corvane
