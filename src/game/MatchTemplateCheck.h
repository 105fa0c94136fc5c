#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Korrund {

// Adds a line for each asset id of the game's data that a match could not show: it has no template below `content`, or
// a figure that doesn't fit it. All of the game's data is loaded.
void CheckMatchTemplates(const std::filesystem::path& content, std::vector<std::string>& mistakes);

}  // namespace Korrund
