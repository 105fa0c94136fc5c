#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Korrund {

// Adds a line for each asset id of the game's data that a match can't show, because `content` has no template for it,
// or a figure that doesn't fit. All game data must be loaded.
void CheckMatchTemplates(const std::filesystem::path& content, std::vector<std::string>& mistakes);

}  // namespace Korrund
