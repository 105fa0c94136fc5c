#pragma once

#include <filesystem>
#include <string>

#include "content/Synthesizer.h"

namespace Corvane {

// Renders all recipes of content/sounds to *.ogg files in `out`, and copies the events and mixers beside them. Only
// changed files are written.
void MakeSounds(const std::filesystem::path& recipes, const std::filesystem::path& out);

// Encodes a sound as Ogg Vorbis. The same sound always gives the same bytes.
std::string MakeOgg(const Sound& sound);

}  // namespace Corvane
