#pragma once

#include <filesystem>
#include <string>

#include "content/Synthesizer.h"

namespace Corvane {

// Plays all recipes of content/sounds into files *.ogg in `out`, and copies what lies beside them for the game: events
// and mixers. Only files that changed are written.
void MakeSounds(const std::filesystem::path& recipes, const std::filesystem::path& out);

// The bytes of an Ogg Vorbis file. The same sound always makes the same file.
std::string MakeOgg(const Sound& sound);

}  // namespace Corvane
