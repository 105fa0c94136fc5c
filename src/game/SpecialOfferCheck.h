#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Korrund {

// Adds a line for each special offer without artwork or icon, or with contents for which its artwork has no slot.
void CheckSpecialOffers(const std::filesystem::path& content, std::vector<std::string>& mistakes);

}  // namespace Korrund
