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
    double loopSeconds = 0;  // 0: an effect
    int rounds = 1;          // of music
};

struct SoundRecipes {
    std::map<std::string, Instrument> instruments;
    std::list<SoundRecipe> sounds;
};

// Reads the XML files of content/sounds; its README tells how they are written. Throws an Error that names the file.
SoundRecipes ReadSoundRecipes(const std::filesystem::path& folder);

}  // namespace Corvane
